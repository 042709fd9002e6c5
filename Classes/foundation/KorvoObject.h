#pragma once

#include "engine/scene/Node.h"
#include "foundation/ObjectTypes.h"

/// Base of the actors on the battle field. Made once for a scene, hidden far away while it is free.
class KorvoObject : public engine::Node {
public:
    static constexpr engine::Vec2 PARKED{2147483648.f, 2147483648.f};

    bool init() override;
    virtual void reset();

    PObjectType getObjectType() const { return objectType_; }
    void setObjectType(PObjectType type) { objectType_ = type; }
    ActiveType getActiveType() const { return activeType_; }
    void setActiveType(ActiveType type) { activeType_ = type; }
    IdentityType getIdentityType() const { return identityType_; }
    void setIdentityType(IdentityType side) { identityType_ = side; }
    CharType getCharType() const { return charType_; }
    void setCharType(CharType type) { charType_ = type; }

    // Who stands lower on the screen is drawn in front.
    int getOffsetZOrder() const { return offsetZOrder_; }
    void setOffsetZOrder(int order) { offsetZOrder_ = order; }
    int getGroundZOrder() const { return getOrder(); }
    void setGroundZOrder();
    void setGroundZOrder(int y) { setOrder(offsetZOrder_ - y); }

private:
    void initialize();

    PObjectType objectType_ = PObjectType::None;
    ActiveType activeType_ = ActiveType::None;
    IdentityType identityType_ = IdentityType::None;
    CharType charType_ = CharType::None;
    int offsetZOrder_ = 0;
};

/// Stands in where code wants an object and there is none.
class KorvoNullObject : public KorvoObject {
public:
    static KorvoNullObject* create() { return engine::make<KorvoNullObject>(); }
    bool init() override;
};
