#pragma once

#include "engine/scene/Node.h"
#include "foundation/FloatsInteger.h"

class AnimComponent;
namespace engine {
class Text;
}

/// The short notice over the title that a battle power has changed: the new value, and beside it the change.
class UICharBattlePower : public engine::Node {
public:
    /// The menu layer has one, made on first use. A change of zero shows nothing.
    static void show(const FloatsInteger& total, const FloatsInteger& change);
    static void dismiss();

    static UICharBattlePower* create() { return engine::make<UICharBattlePower>(); }
    bool init() override;

    void updateBattlePower(const FloatsInteger& total, const FloatsInteger& change);  ///< in place of the one that is showing
    void reset();

private:
    void actionAddBattlePower(const std::string& gain);

    AnimComponent* animation_ = nullptr;
    engine::Text* total_ = nullptr;
    engine::Text* change_ = nullptr;
};
