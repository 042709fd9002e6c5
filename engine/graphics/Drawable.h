#pragma once

#include "engine/graphics/Shader.h"
#include "engine/scene/Node.h"

namespace engine {

class Texture;
struct Paint;

/// How new colours are blended with existing ones, in OpenGL's numbers.
struct Blend {
    unsigned source = 1;
    unsigned destination = 771;  ///< 1 − source alpha

    bool operator==(const Blend&) const = default;
};

/// Base of every node that draws, skeletons included.
class Drawable : public Node {
public:
    void setBlend(unsigned source, unsigned destination) { blend_ = {source, destination}; }
    void setShader(Shader* shader);  ///< also applies to its own parts, but never to its children
    Shader* getShader() const { return shader_; }

protected:
    Paint paintWith(Texture* texture) const;  ///< with its own blend and shader

private:
    Blend blend_;
    Hold<Shader> shader_;
};

}  // namespace engine
