// dz_PrivacyPolocy: the first start asks for consent to the privacy policy and the terms. Only the accept button closes
// it.
#pragma once

#include "ui/privacy_binding.h"

class Orvane_UIPrivacyPolocyView : public Orvane_UIPrivacyPolocyViewBinding {
 public:
  void OnInit() override;
  void Refresh() override;
  engine::Task PlayOpenAnim() override;
  engine::Task PlayCloseAnim() override;

 private:
  void AcceptPrivacy();
};
