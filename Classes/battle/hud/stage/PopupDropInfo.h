#pragma once

#include "modes/ModeType.h"
#include "ui/popups/PopupInterface.h"

/// What may drop, and how likely: in the played zone, or at each difficulty of a boss or relic dungeon.
/// Its data is a map with "ModeType", and for a dungeon "DungeonGroup".
class PopupDropInfo : public PopupInterface {
public:
    PopupDropInfo();

    /// One row of it, for a screen of its own. The format is the key of the text for a chance.
    static engine::Node* addDropStrip(engine::Node* parent, int dropCode, std::string_view rateFormat, const ui::Place& place);

protected:
    void createUI() override;
    void setData(const engine::Payload& data) override;

private:
    void setStageDropInfo();
    void setDungeonDropInfo(ModeType mode, int group);
    void createBox(float height);
    void addSection(std::string_view title, int dropCode, std::string_view rateFormat);

    engine::ListView* list_ = nullptr;
};
