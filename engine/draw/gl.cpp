/*
 * Builds shader programs on first use and finds their uniforms by name. A program remembers the
 * context number it was built under; when SetContext has changed it, the next Use builds
 * everything again. Use must come before Set, since it also makes the program current.
 */
#include "engine/draw/gl.h"

#include <cstring>

#include "engine/data/complain.h"

namespace engine::gl {
namespace {

int context = 0;

GLuint Compile(GLenum kind, const std::string& text) {
  std::string whole =
      "#version 300 es\nprecision highp float;\nprecision highp int;\nprecision highp sampler2DShadow;\n" + text;
  const char* start = whole.c_str();
  GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &start, nullptr);
  glCompileShader(shader);
  GLint good = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
  if (!good) {
    char log[2048] = {};
    glGetShaderInfoLog(shader, sizeof log, nullptr, log);
    Complain(std::string("a shader cannot be built: ") + log);
  }
  return shader;
}

}  // namespace

int Context() { return context; }
void SetContext(int number) { context = number; }

void Program::Use() {
  if (context_ != context) {
    context_ = context;
    // Places belong to the old program and may differ in the new one.
    places_.clear();
    id_ = glCreateProgram();
    for (auto [kind, text] : {std::pair{GL_VERTEX_SHADER, &vertex_}, std::pair{GL_FRAGMENT_SHADER, &fragment_}}) {
      GLuint shader = Compile(static_cast<GLenum>(kind), common_ + *text);
      glAttachShader(id_, shader);
      // Only marks the shader, which lives on while it is attached.
      glDeleteShader(shader);
    }
    glLinkProgram(id_);
    GLint good = 0;
    glGetProgramiv(id_, GL_LINK_STATUS, &good);
    if (!good) {
      char log[2048] = {};
      glGetProgramInfoLog(id_, sizeof log, nullptr, log);
      Complain(std::string("shaders do not fit together: ") + log);
    }
  }
  glUseProgram(id_);
}

GLint Program::Place(const char* name) {
  for (auto& [known, place] : places_) {
    // Comparing pointers first spares reading a literal that comes again. A missing uniform is
    // remembered too, as -1.
    if (known == name || std::strcmp(known, name) == 0) return place;
  }
  places_.emplace_back(name, glGetUniformLocation(id_, name));
  return places_.back().second;
}

}  // namespace engine::gl
