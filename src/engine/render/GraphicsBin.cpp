#include "engine/render/GraphicsBin.h"

#include <SDL_opengles2.h>

void GraphicsBin::empty()
{
    glDeleteFramebuffers(GLsizei(framebuffers.size()), framebuffers.data());
    glDeleteRenderbuffers(GLsizei(renderbuffers.size()), renderbuffers.data());
    glDeleteTextures(GLsizei(textures.size()), textures.data());
    framebuffers.clear();
    renderbuffers.clear();
    textures.clear();
}
