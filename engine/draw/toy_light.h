// The light on the toys, written once: the board's shader takes it as text, the kit that paints the toys' pictures
// calls it. So a toy looks the same on the board, in the slots and on a goal card.
//
// The functions stand in the common part of GLSL ES 3.00 and C++ with GLM: every number ends in f, every function
// begins with SHARED. Vectors are in world axes (y up, z away from the viewer) and of unit length. A shader puts
// kToyLight behind its version and precision lines; C++ finds the same functions in the namespace toy_light.
#pragma once

#include <glm/common.hpp>
#include <glm/exponential.hpp>
#include <glm/geometric.hpp>
#include <glm/vec3.hpp>

#define SHARED inline
#define SHADER_AND_CODE(text, space, ...)                              \
  inline constexpr char text[] = "#define SHARED\n" #__VA_ARGS__ "\n"; \
  namespace space {                                                    \
  using namespace glm; /* NOLINT */                                    \
  __VA_ARGS__                                                          \
  }

namespace engine {

// clang-format off
SHADER_AND_CODE(kToyLight, toy_light,

// Towards the key light: from above, a little from the left and the top of the screen.
SHARED vec3 ToKeyLight() { return vec3(-0.330f, 0.910f, 0.250f); }

// Colour as it stands in a vertex (sRGB) into the linear one that light is reckoned in.
SHARED vec3 ToLinear(vec3 colour) { return colour * colour; }

// colour: linear. open: how much of the sky this corner sees. lit: 0 in the shadow of another toy, 1 out of it.
SHARED vec3 LightToy(vec3 colour, float open, float gloss, vec3 normal, vec3 to_viewer, float lit) {
  vec3 to_light = ToKeyLight();
  float key = clamp((dot(normal, to_light) + 0.25f) / 1.25f, 0.0f, 1.0f) * lit;
  vec3 fill = mix(vec3(0.36f, 0.26f, 0.28f), vec3(0.42f, 0.48f, 0.62f), normal.y * 0.5f + 0.5f) * open;
  fill += vec3(0.12f, 0.10f, 0.15f) * (1.0f - lit);  // what the toys around give back
  vec3 deep = colour * colour * 1.2f;  // plastic glows a little where the light does not reach
  vec3 sum = mix(deep, colour, 0.45f + 0.55f * key) *
             (fill + vec3(0.94f, 0.88f, 0.80f) * (key * (0.35f + 0.65f * open)));

  float edge = 1.0f - clamp(dot(normal, to_viewer), 0.0f, 1.0f);
  edge = edge * edge * edge;
  vec3 mirrored = reflect(-to_viewer, normal);
  float softbox = smoothstep(mix(0.70f, 0.955f, gloss), mix(1.0f, 0.98f, gloss), dot(mirrored, to_light));
  float sky = smoothstep(0.15f, 0.95f, mirrored.y);
  sum += vec3(0.75f, 0.85f, 1.0f) * ((0.04f + 0.34f * edge) * sky * gloss * (0.4f + 0.6f * open));
  sum += vec3(softbox * gloss * gloss * 0.6f * mix(0.35f, 1.0f, lit));
  return sum + vec3(0.16f, 0.152f, 0.144f) * colour * (edge * open);
}

// From linear light to the screen: bright spots bend softly instead of burning out.
SHARED vec3 ToScreen(vec3 light) {
  return sqrt(clamp(light / (vec3(1.0f) + max(light - vec3(0.75f), vec3(0.0f)) * 0.55f), vec3(0.0f), vec3(1.0f)));
}

)
// clang-format on

}  // namespace engine
