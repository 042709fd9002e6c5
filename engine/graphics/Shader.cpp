/*
 * Keeps one shader for each pair of files and links its program on first use, so load() needs no
 * context and reads no files.
 */
#include "engine/graphics/Shader.h"

#include "engine/core/Log.h"
#include "engine/graphics/Drawable.h"
#include "engine/graphics/Recording.h"
#include "engine/scene/View.h"
#include "engine/storage/Files.h"

#include <map>

namespace engine {

Shader* Shader::load(std::string_view vertexFile, std::string_view fragmentFile)
{
    static auto& table = *new std::map<std::pair<std::string, std::string>, Hold<Shader>>;
    auto& shader = table[{std::string(vertexFile), std::string(fragmentFile)}];
    if (!shader) shader = make<Shader>(std::string(vertexFile), std::string(fragmentFile));
    return shader;
}

bool Shader::init(std::string vertexFile, std::string fragmentFile)
{
    vertexFile_ = std::move(vertexFile);
    fragmentFile_ = std::move(fragmentFile);
    return true;
}

unsigned Shader::handle()
{
    if (context_ == View::getContext()) return program_;
    // Noted before linking, so a program that failed isn't tried again until the context changes.
    // A new context links the files afresh, since a handle belongs to the context it was made in.
    // Without a context the result is 0.
    context_ = View::getContext();
    program_ = context_ ? linkProgram(Files::readText(vertexFile_), Files::readText(fragmentFile_)) : 0;
    if (context_ && !program_) log::once("shader %s, %s is missing or does not compile", vertexFile_, fragmentFile_);
    return program_;
}

void setShader(Node* node, Shader* shader)
{
    if (auto* drawable = dynamic_cast<Drawable*>(node)) drawable->setShader(shader);
}

}  // namespace engine
