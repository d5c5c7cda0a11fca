#include "engine/map/MapShaders.h"

#include "engine/map/GpuTexture.h"
#include "engine/map/MapLayer.h"

#include <QFile>
#include <QOpenGLExtraFunctions>

#include <bit>
#include <cstddef>
#include <iterator>

namespace engine {
namespace {

/// The members of Corner, as the shaders read them.
constexpr struct {
    const char* name;
    int components;
    GLenum type;
    size_t offset;
} kAttributes[] = {
    {"position", 3, GL_FLOAT, offsetof(Corner, x)},        {"offset", 2, GL_FLOAT, offsetof(Corner, right)},
    {"texel", 2, GL_FLOAT, offsetof(Corner, u)},           {"tint", 4, GL_UNSIGNED_BYTE, offsetof(Corner, tint)},
    {"kind", 4, GL_UNSIGNED_BYTE, offsetof(Corner, kind)},
};

QByteArray source(const char* file, int pages)
{
    QFile text(QString(":/engine/map/") + file);
    if (!text.open(QFile::ReadOnly)) qFatal("%s is missing", file);
    // Lines that OpenGL ES requires
    const QByteArray header =
        usesOpenGLES() ? "#extension GL_OES_standard_derivatives : enable\nprecision highp float;\n" : "";
    return header + "#define PAGES " + QByteArray::number(pages) + '\n' + text.readAll();
}

}

QOpenGLShaderProgram& MapShaders::bind(int textures)
{
    // The shaders call a texture a page. There are shaders for 1, 2, 4 and 8 pages, so `pages` is rounded up.
    // 0 and kWithPalette each stand for a shader of another kind.
    const int pages = textures > 0 ? int(std::bit_ceil(unsigned(textures))) : textures;
    std::unique_ptr<QOpenGLShaderProgram>& program = m_programs[pages];
    if (program) {
        program->bind();
        return *program;
    }
    program = std::make_unique<QOpenGLShaderProgram>();
    program->addShaderFromSourceCode(QOpenGLShader::Vertex, source("map.vert", pages));
    const char* fragmentShader = pages > 0 ? "picture.frag" : "shape.frag";
    if (pages == kWithPalette) fragmentShader = "numbers.frag";
    program->addShaderFromSourceCode(QOpenGLShader::Fragment, source(fragmentShader, pages));
    for (int i = 0; i < int(std::size(kAttributes)); ++i) program->bindAttributeLocation(kAttributes[i].name, i);
    program->bind();
    for (int i = 0; i < pages; ++i) program->setUniformValue(qPrintable(QString("page%1").arg(i)), i);
    if (pages == kWithPalette) program->setUniformValue("palette", 1);  // texture 0 is the page with the colour numbers
    return *program;
}

void MapShaders::describeCorners()
{
    QOpenGLFunctions& gl = openGL();
    for (GLuint i = 0; i < std::size(kAttributes); ++i) {
        const auto& [name, components, type, offset] = kAttributes[i];
        const bool isFraction = type == GL_UNSIGNED_BYTE;  // converts 0 to 255 into 0 to 1
        gl.glEnableVertexAttribArray(i);
        gl.glVertexAttribPointer(i, components, type, isFraction, sizeof(Corner),
                                 reinterpret_cast<const void*>(offset));
    }
}

}
