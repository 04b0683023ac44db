// Inside of the draw folder: shader programs, and whether there is anything to draw with.
#pragma once

#include <GLES3/gl3.h>

#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <string>
#include <vector>

namespace engine::gl {

// The number of the context that stands, counted from 1; 0 when nothing can be drawn. What was loaded under another
// number is gone and must be loaded again.
int Context();
void SetContext(int number);

// Where something lies in a buffer, as OpenGL wants to be told.
inline const void* Offset(size_t bytes) { return reinterpret_cast<const void*>(bytes); }

// A program that is built when it is first used, and again in a new context. Its text is GLSL ES 3.00 without the
// version line; both shaders get the common part first.
class Program {
 public:
  Program(std::string common, std::string vertex, std::string fragment)
      : common_(std::move(common)), vertex_(std::move(vertex)), fragment_(std::move(fragment)) {}

  void Use();
  // Of the program in use. Names are literals; a uniform that the program lacks is ignored.
  void Set(const char* name, int value) { glUniform1i(Place(name), value); }
  void Set(const char* name, float value) { glUniform1f(Place(name), value); }
  void Set(const char* name, glm::vec2 value) { glUniform2f(Place(name), value.x, value.y); }
  void Set(const char* name, glm::vec3 value) { glUniform3f(Place(name), value.x, value.y, value.z); }
  void Set(const char* name, glm::vec4 value) { glUniform4f(Place(name), value.x, value.y, value.z, value.w); }
  void Set(const char* name, const glm::mat3& value) { glUniformMatrix3fv(Place(name), 1, GL_FALSE, &value[0][0]); }
  void Set(const char* name, const glm::mat4& value) { glUniformMatrix4fv(Place(name), 1, GL_FALSE, &value[0][0]); }

 private:
  GLint Place(const char* name);

  std::string common_, vertex_, fragment_;
  GLuint id_ = 0;
  int context_ = 0;
  std::vector<std::pair<const char*, GLint>> places_;
};

}  // namespace engine::gl
