// The scene in which a toy is laid into its slot and photographed: a slot of the bar as the player sees it, far away
// from the board, with a camera of its own.
//
// Without a toy positions and scale are 0 and setting them does nothing. Light and turns are kept.
#pragma once

#include <glm/vec3.hpp>
#include <memory>
#include <string>

namespace engine {
class Texture;
}

namespace Orvane_EditorEntityTool {

void OpenScene(float half_height, std::shared_ptr<engine::Texture> picture);
void CloseScene();

void LoadEntity(const std::string& name);  // as it is stored, or by default
void ReloadEntity();                       // what was not saved is dropped
void DestroyEntity();

glm::vec3 GetPosition();
void SetPosition(glm::vec3 position);
glm::vec3 GetRotation();  // degrees
void SetRotation(glm::vec3 degrees);
float GetScale();
void SetScale(float scale);
glm::vec3 GetLightRotation();
void SetLightRotation(glm::vec3 degrees);
glm::vec3 RotateEntity(glm::vec3 degrees);  // about the axes of the world; gives its own turn

bool ShowBounds();
void SetShowBounds(bool on);

void SaveAdjust();
void SaveAsDefault();

bool HasScreenshot(const std::string& name);
void Capture();  // ScreenShot/NAME.png

}  // namespace Orvane_EditorEntityTool
