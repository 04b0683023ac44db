// dz_PrivacyPolocy: the first start asks for consent to the privacy policy and the terms. Only the accept button closes
// it.
#pragma once

#include "game/core/popup_view.h"
#include "ui/privacy_binding.h"

class Orvane_UIPrivacyPolocyView : public PopInView<Orvane_UIPrivacyPolocyViewBinding> {
 public:
  void OnInit() override;
  void Refresh() override;

 private:
  void AcceptPrivacy();
};
