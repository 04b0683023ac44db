/*
 * Registers a builder for each scene under its name, to be run when that scene is loaded.
 * GameStateMgr loads scenes by the name of the state, so the names defined here must equal what
 * NameOf gives for it.
 */
#include "game/start/scenes.h"

#include "engine/draw/camera.h"
#include "engine/draw/light.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas.h"
#include "engine/ui/templates.h"
#include "game/core/init_screen.h"
#include "game/core/ui_view_root.h"
#include "game/start/connect.h"
#include "game/start/entry.h"

using engine::Object;

namespace {

void BuildInit() {
  Object& canvas = Object::Create("InitCanvas");
  canvas.Add<engine::Rect>();
  canvas.Add<engine::Canvas>().SetStage(engine::Canvas::Stage::kRoot);
  engine::canvases::RunPass();  // the picture is fitted to the canvas at once
  // Offered before UI_INIT is made, so that the class is known by the time the template is built.
  engine::templates::OfferClass("Orvane_InitScreen", [] { return std::make_unique<Orvane_InitScreen>(); });
  engine::templates::Make("UI_INIT", &canvas);
}

void BuildMain() {
  Object& canvas = Object::Create("MainSceneCanvas");
  canvas.Add<engine::Rect>();
  canvas.Add<engine::Canvas>().SetStage(engine::Canvas::Stage::kBack);
  engine::templates::Make("MAIN_SCENE", &canvas);
}

// The root must exist before the entry is added: Orvane_Entry uses its instance without a check.
void BuildStart() {
  Orvane_UIViewRoot::Create();
  Object::Create("Entry").Add<Orvane_Entry>();
}

void BuildGame() {
  Object::Create("GameCamera").Add<engine::Camera>();
  Object::Create("Light").Add<engine::Light>();
  Object::Create("ParticleRoot");
}

}  // namespace

void DefineScenes() {
  ConnectCore();
  engine::scene::Define("Init", BuildInit);
  engine::scene::Define("Start", BuildStart);
  engine::scene::Define("Main", BuildMain);
  engine::scene::Define("Game", BuildGame);
}
