/*
 * Offers a booster for a video and holds the level while it does. The watch button just starts the
 * video; the view closes when its controller hears that a video is over, or when the player taps
 * the refusal.
 */
#include "game/levelflow/prop_ad_view.h"

#include "game/core/view_flow.h"
#include "game/levelflow/level_videos.h"
#include "game/platform/video_entries.h"
#include "game/widgets/side_by_side.h"

void Orvane_UIPropAdView::OnInit() {
  Orvane_UIPropAdViewBinding::OnInit();
  OnTap(main_rect_watch_btn(), [] { LevelVideos::Play(bpj_prop_ad); });
  main_rect_refuse_txt().button().OnClick = [] { UIMgr::GetInstance().CloseView(dz_PropAd); };
}

void Orvane_UIPropAdView::Refresh() {
  Orvane_UIPropAdViewBinding::Refresh();
  PlaceSideBySide({main_rect_watch_btn_watch_img(), main_rect_watch_btn_watch_txt()}, 12);
}

void Orvane_UIPropAdView::OnShow() {
  pause_.emplace();
  engine::Text* refuse = &main_rect_refuse_txt().text();
  refuse->SetAlpha(0);
  refuse->GetObject().SetLocalScale(0);
  // The text jumps to full size after 0.1 seconds, then its alpha climbs for one second, slowly at
  // first, so it is fully there after 1.1 seconds.
  refusal_ = engine::Sequence()
                 .AppendInterval(0.1)
                 .Append(engine::ScaleTo(&refuse->GetObject(), 1, 0))
                 .Append(engine::Fade(refuse, 1, 1).SetEase(engine::Ease::kInSine));
  PlatformMgr::TrackVideoButton(bpj_prop_ad);
  PlatformMgr::ShowVideoEntry(bpj_prop_ad);
}

void Orvane_UIPropAdView::OnClose() {
  // The sequence works on the refusal text and may still be running when the player leaves early,
  // so it ends with the view.
  refusal_.Kill();
  pause_.reset();
}
