#pragma once

#include "engine/ui/Layout.h"
#include "ui/widgets/CardFace.h"
#include "ui/widgets/CustomUI.h"

class CharElementType;
class GradeStars;

enum class CardSlotType { Hero = 0, Equipment = 1, Skin = 2, Formation = 3 };

/// The parts of a card. The number is also the part's drawing order, except that the frame's top is under the picture.
enum class CardUI {
    Base = 0,
    Stencil = 100,
    Clipping = 200,
    Icon = 300,
    FrameTop = 400,
    FrameBottom = 450,
    Element = 500,
    Grade = 600,
    Name = 700,
    Animation = 800,
    Button = 900,
};

/// The card of a hero, a piece of equipment, a skin or a formation group: framed by its grade, with picture, badge, stars and name.
/// A tap opens the information popup, unless the owner sets a listener after the data. A new card has the frame of a random grade.
class CardSlot : public engine::Layout {
public:
    static CardSlot* create() { return engine::make<CardSlot>(); }
    bool init() override;

    // What it shows. The record is only read during the call.
    CardSlot* setCardSlotType(CardSlotType type);
    void setData(const engine::Payload& record, bool isTableRow);
    void setCardSlot(const engine::Payload& record, bool isTableRow, CustomUI::TouchListener listener);
    void setFace(const CardFace& face);

    void setGrade(int grade);  ///< frame and stars
    int getGrade() const { return grade_; }
    void setFrame(int style);
    void setGradeIcon(int stars);
    void setIcon(std::string_view picture, Custom::Source source = Custom::Source::File);
    void setElementType(int element, int heroClass);
    void setString(std::string_view name);
    void setFontSize(float size);
    void setTextContentAreaSize(engine::Size area);
    void ignoreTextContentAreaSize(bool ignore) { keepsTextArea_ = ignore; }  ///< if true, the area no longer follows the card
    void resizeSlot();

    engine::Node* getUI(CardUI part) const;
    void setGray(CardUI part, bool gray);
    void setGrayAll(bool gray);

    // Touches.
    void enabledButton(bool enabled);
    void swallowTouches(bool swallow);
    void addTouchEventListener(CustomUI::TouchListener listener);
    void addTouchEventListener(CustomUI::Click click);  ///< not called for a finger that was scrolling

    // Skeletons over the card; without a name, the first one is meant.
    void addSpineAnimation(std::string_view folder, std::string_view name);
    void playAnimation(std::string_view animation, bool loop, std::string_view name = {}, int track = 0);
    void stopAnimation(std::string_view name = {});
    void removeAnimation(std::string_view name);  ///< afterwards none is found by name until the next one is added
    void setAnimPoint(engine::Vec2 anchor, engine::Vec2 position);
    void setAnimScale(float scale, std::string_view name = {});
    void setSkin(std::string_view skin, std::string_view name = {});
    void setAnimDelegate(AnimDelegate* delegate);
    void animCompleteCallback(CustomUI::AnimationEnded callback);

    // The picture of a part; empty for a part without one.
    static std::string getCharResource(CardUI part, int style);
    static std::string getEquipmentResource(CardUI part, int element);

private:
    void createUI();
    void centerAnimation();

    CardSlotType type_ = CardSlotType::Hero;
    int grade_ = 0;
    engine::Size textArea_;
    bool keepsTextArea_ = false;

    engine::ImageView* base_ = nullptr;
    engine::ImageView* frameTop_ = nullptr;
    engine::ImageView* frameBottom_ = nullptr;
    engine::ImageView* stencil_ = nullptr;
    engine::Node* maskHolder_ = nullptr;
    engine::Mask* mask_ = nullptr;
    engine::Sprite* icon_ = nullptr;
    CharElementType* badge_ = nullptr;
    GradeStars* stars_ = nullptr;
    engine::ImageView* textBox_ = nullptr;
    engine::Text* name_ = nullptr;
    engine::Button* button_ = nullptr;
    engine::Weak<AnimComponent> animations_;
};
