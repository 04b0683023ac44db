// Inside of the draw folder: how solid things are painted. The light on the toys itself stands in toy_light.h.
#pragma once

namespace engine {

// Positions come as shares of uRange. The instance's matrix comes as three rows whose w holds the
// shift, so normals use xyz only. vNormal is turned into the light's own frame, where uToViewer
// must be too. The point looked up in the shadow map lies 0.1 units out along the normal, which
// keeps a surface from shadowing itself. uShift is added before the divide by w, so outlines are
// evenly wide only where w is 1. Locations shared with kCasterVertex must agree, as both read the
// same instances.
inline constexpr char kSolidVertex[] = R"(
layout(location = 0) in vec3 aPosition;
layout(location = 1) in vec2 aSurface;
layout(location = 2) in vec3 aNormal;
layout(location = 3) in vec4 aColour;
layout(location = 4) in vec2 aUv;
layout(location = 5) in vec4 iRow0;
layout(location = 6) in vec4 iRow1;
layout(location = 7) in vec4 iRow2;
layout(location = 8) in vec4 iColour;
uniform mat4 uView;
uniform mat4 uShadowSpace;  // world to the shadow map: 0 to 1
uniform mat3 uLightTurn;
uniform float uRange;
uniform vec2 uShift;  // of outlines
out vec3 vNormal;
out vec4 vColour;
out vec2 vSurface;
out vec2 vUv;
out vec3 vShadow;
void main() {
  vec4 p = vec4(aPosition * uRange, 1.0);
  vec3 world = vec3(dot(iRow0, p), dot(iRow1, p), dot(iRow2, p));
  vec3 normal = normalize(vec3(dot(iRow0.xyz, aNormal), dot(iRow1.xyz, aNormal), dot(iRow2.xyz, aNormal)));
  vNormal = uLightTurn * normal;
  vColour = aColour * iColour;
  vSurface = aSurface;
  vUv = aUv;
  vShadow = (uShadowSpace * vec4(world + normal * 0.1, 1.0)).xyz;
  gl_Position = uView * vec4(world, 1.0);
  gl_Position.xy += uShift;
}
)";

// How much of the key light arrives, and how much of the sky: the second from the mean depth of what lies around.
inline constexpr char kShadowReading[] = R"(
uniform sampler2DShadow uShadow;
uniform sampler2D uNear;    // red: mean depth, green: share of the light that something takes; of a small spot
uniform sampler2D uAround;  // the same of a wide one
uniform vec4 uSoftness;  // of the shadow's edge, across and along the map; depth of the map in units; 0: no shadows
uniform int uEdge;  // samples more, where a shadow ends: 12, or none in a hurry
float Lit(vec3 s) {
  if (uSoftness.w == 0.0) return 1.0;
  vec2 a = uSoftness.xy, b = vec2(uSoftness.x, -uSoftness.y);
  float rim = texture(uShadow, vec3(s.xy - a * vec2(1.0, 0.4), s.z)) +
              texture(uShadow, vec3(s.xy + b * vec2(0.4, 1.0), s.z)) +
              texture(uShadow, vec3(s.xy + a * vec2(1.0, 0.4), s.z)) +
              texture(uShadow, vec3(s.xy - b * vec2(0.4, 1.0), s.z));
  // At a shadow's edge four steps would show.
  int more = rim == 0.0 || rim == 4.0 ? 0 : uEdge;
  for (int i = 0; i < more; i++) {
    float turn = 2.4 * float(i);
    vec2 spot = sqrt((float(i) + 0.5) / 12.0) * vec2(cos(turn), sin(turn));
    rim += texture(uShadow, vec3(s.xy + a * spot, s.z));
  }
  return rim / float(4 + more);
}
// `none` and `much`: how far a point must lie below its surroundings, in units, to lose nothing and nearly everything.
float Open(vec3 s, float none, float much) {
  if (uSoftness.w == 0.0) return 1.0;
  float below = (s.z - texture(uAround, s.xy).r) * uSoftness.z;
  return 1.0 - 0.8 * smoothstep(none, much, below);
}
// On the floor all is in the way that the light met at all; the higher it is, the softer its shadow.
float LitFloor(vec3 s) {
  if (uSoftness.w == 0.0) return 1.0;
  vec2 spot = texture(uNear, s.xy).rg, around = texture(uAround, s.xy).rg;
  float height = (s.z - 1.0 + (1.0 - around.r) / max(around.g, 0.02)) * uSoftness.z;  // the far plane is 1
  return 1.0 - mix(spot.g, around.g, clamp(height * 0.9, 0.0, 1.0));
}
)";

inline constexpr char kToyFragment[] = R"(
uniform vec3 uToViewer;
uniform float uGlow;  // of what is picked
in vec3 vNormal;
in vec4 vColour;
in vec2 vSurface;
in vec3 vShadow;
out vec4 oColour;
void main() {
  vec3 normal = normalize(vNormal);
  float open = vSurface.y * (0.4 + 0.6 * Open(vShadow, -0.7, 1.1));  // deep in the heap a toy keeps its colour
  vec3 colour = LightToy(ToLinear(vColour.rgb), open, vSurface.x, normal, uToViewer, Lit(vShadow));
  oColour = vec4(ToScreen(colour + uGlow * (0.15 + ToLinear(vColour.rgb))), 1.0);
#ifdef CLEAR
  // Glass is densest where one looks along it, and its glints are solid.
  float edge = 1.0 - abs(dot(normal, uToViewer));
  float glint = smoothstep(0.75, 1.0, min(oColour.r, min(oColour.g, oColour.b)));
  oColour *= clamp(vColour.a + 0.6 * edge * edge + glint, 0.0, 1.0);
#endif
}
)";

// The tint is multiplied by its own alpha to suit a picture stored that way, and the result is
// blended with GL_ONE. Shade changes the colour but not the alpha, so a shadow never makes the
// floor more see-through. Where LitFloor is 0 and Open is 1, light is 0.25 and red keeps 0.27 +
// 0.73 * 0.25, about 0.45, while blue keeps 0.76.
inline constexpr char kFloorFragment[] = R"(
uniform sampler2D uTexture;
in vec4 vColour;
in vec2 vUv;
in vec3 vShadow;
out vec4 oColour;
void main() {
  vec4 colour = texture(uTexture, vUv) * vec4(vColour.rgb * vColour.a, vColour.a);
  // Shadows are deep blue, never black.
  float light = (0.25 + 0.75 * LitFloor(vShadow)) * Open(vShadow, 0.0, 2.2);
  oColour = vec4(colour.rgb * mix(vec3(0.27, 0.46, 0.68), vec3(1.0), light), colour.a);
}
)";

// Blended with GL_ONE, so uLine must already be multiplied by its alpha. All zeros leave the
// picture as it is, which lets the first ring in DrawLines only mark the stencil.
inline constexpr char kLineFragment[] = R"(
uniform vec4 uLine;
out vec4 oColour;
void main() { oColour = uLine; }
)";

// iShadow scales the shape around the mesh's own origin; at 0 it shrinks to a point and casts
// nothing. uView is the shadow map's matrix, so w stays 1 and -1 is the near plane: a vertex at
// -1.3 is flattened onto it instead of being clipped away.
inline constexpr char kCasterVertex[] = R"(
layout(location = 0) in vec3 aPosition;
layout(location = 5) in vec4 iRow0;
layout(location = 6) in vec4 iRow1;
layout(location = 7) in vec4 iRow2;
layout(location = 9) in float iShadow;
uniform mat4 uView;
uniform float uRange;
void main() {
  vec4 p = vec4(aPosition * uRange * iShadow, 1.0);
  gl_Position = uView * vec4(dot(iRow0, p), dot(iRow1, p), dot(iRow2, p), 1.0);
  gl_Position.z = max(gl_Position.z, -1.0);  // what is still high up throws its shadow too
}
)";

// Casters are drawn into a frame with depth only, and depth is written without any output from
// here.
inline constexpr char kNoFragment[] = "void main() {}";

// One triangle over the whole target.
inline constexpr char kWholeVertex[] = R"(
out vec2 vUv;
void main() {
  vUv = vec2(float((gl_VertexID & 1) << 1), float(gl_VertexID & 2));
  gl_Position = vec4(vUv * 2.0 - 1.0, 0.0, 1.0);
}
)";

// What kShadowReading reads: first of small spots, then spread along one axis and the other.
inline constexpr char kShrinkFragment[] = R"(
uniform highp sampler2D uDepth;
uniform vec2 uStep;  // from one sample to the next
in vec2 vUv;
out vec4 oColour;
void main() {
  vec2 sum = vec2(0.0);
  for (int y = -2; y < 2; y++) {
    for (int x = -2; x < 2; x++) {
      float depth = texture(uDepth, vUv + (vec2(x, y) + 0.5) * uStep).r;
      sum += vec2(depth, depth < 1.0 ? 1.0 : 0.0);
    }
  }
  oColour = vec4(sum / 16.0, 0.0, 1.0);
}
)";

// Runs once along each axis, 13 samples each time instead of 169 at once. Dividing by the sum of
// weights leaves even areas unchanged. Both channels get the same weights, which LitFloor relies
// on: if a quarter of the samples lie at depth 0.6 and the rest at 1, red is 0.9 and green 0.25,
// and (1 - 0.9) / 0.25 = 0.4 is still how far the casters alone stand before the far plane.
inline constexpr char kBlurFragment[] = R"(
uniform sampler2D uDepth;
uniform vec2 uStep;
in vec2 vUv;
out vec4 oColour;
void main() {
  vec2 sum = vec2(0.0);
  float all = 0.0;
  for (int i = -6; i <= 6; i++) {
    float weight = exp(-float(i * i) / 14.0);
    sum += weight * texture(uDepth, vUv + float(i) * uStep).rg;
    all += weight;
  }
  oColour = vec4(sum / all, 0.0, 1.0);
}
)";

}  // namespace engine
