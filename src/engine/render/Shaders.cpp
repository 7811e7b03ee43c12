/*
 * Builds and chooses the shader programs, one for each pair of effect and cut. use() links a
 * program when it is first needed, from a single pixel shader whose variants optionsFor() switches
 * on by #define lines, and keeps it until the destructor. A context must be current throughout.
 */
#include "engine/render/Shaders.h"

#include <SDL_opengles2.h>
#include <stdexcept>
#include <string>

namespace {

constexpr char kVertexShader[] = R"(
attribute vec2 position;
attribute vec2 place;
attribute vec4 tint;
uniform vec4 projection;
varying vec2 vPlace;
varying vec4 vTint;
void main()
{
    gl_Position = vec4(position * projection.xy + projection.zw, 0.0, 1.0);
    vPlace = place;
    vTint = tint;
}
)";

// The tint is already multiplied by alpha. A disc fades over about one pixel: with a radius of 50
// pixels, fwidth is about 0.02, so distance 0.99 gives full colour, 1 half and 1.01 none. Grey
// weighs the channels to 1.2 in sum, which brightens, and is capped at alpha, as no premultiplied
// colour may exceed it.
constexpr char kPixelShader[] = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
uniform sampler2D picture;
uniform float threshold;
varying vec2 vPlace;
varying vec4 vTint;
void main()
{
#ifdef DISC
    float distance = length(vPlace);
    vec4 color = vTint * clamp((1.0 - distance) / max(fwidth(distance), 0.0001) + 0.5, 0.0, 1.0);
#else
    vec4 color = vTint * texture2D(picture, vPlace);
#endif
#ifdef GREY
    color.rgb = vec3(min(dot(color.rgb, vec3(0.4)), color.a));
#endif
#ifdef CUT
    if (color.a <= threshold)
        discard;
#endif
    gl_FragColor = color;
}
)";

GLuint compile(GLenum kind, const std::string& source)
{
    GLuint shader = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    GLint fine = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
    if (!fine) {
        char message[1024] = "";
        glGetShaderInfoLog(shader, sizeof message, nullptr, message);
        throw std::runtime_error(std::string("the graphics system refuses a shader: ") + message);
    }
    return shader;
}

GLuint link(const std::string& options)
{
    GLuint program = glCreateProgram();
    for (GLuint shader :
         {compile(GL_VERTEX_SHADER, kVertexShader), compile(GL_FRAGMENT_SHADER, options + kPixelShader)}) {
        glAttachShader(program, shader);
        glDeleteShader(shader); // the shader is freed with the program
    }
    // Locations take effect only at linking, so they are bound before it. Being the same in all
    // programs, they let one vertex layout serve them all.
    glBindAttribLocation(program, Shaders::Position, "position");
    glBindAttribLocation(program, Shaders::Place, "place");
    glBindAttribLocation(program, Shaders::Tint, "tint");
    glLinkProgram(program);
    return program;
}

std::string optionsFor(Effect effect, bool cut)
{
    std::string options = cut ? "#define CUT\n" : "";
    switch (effect) {
    case Effect::None: return options;
    case Effect::Grey: return options + "#define GREY\n";
    // The extension, which fwidth needs, has to be declared before any code of the shader.
    case Effect::Disc: return "#extension GL_OES_standard_derivatives : require\n#define DISC\n" + options;
    }
    return options;
}

} // namespace

Shaders::~Shaders()
{
    for (auto& pair : programs_)
        for (Program& program : pair)
            glDeleteProgram(program.name);
}

void Shaders::use(Effect effect, bool cut, const float (&projection)[4], float threshold)
{
    // The enumerators of Effect are the index, so a new one needs a larger array.
    Program& program = programs_[int(effect)][cut];
    if (!program.name) {
        program.name = link(optionsFor(effect, cut));
        program.projection = glGetUniformLocation(program.name, "projection");
        program.threshold = glGetUniformLocation(program.name, "threshold");
    }
    glUseProgram(program.name);
    glUniform4fv(program.projection, 1, projection);
    // Without CUT the threshold may have no location; OpenGL ignores a value set at -1.
    glUniform1f(program.threshold, threshold);
}
