#include "engine/ui/EditBox.h"

namespace engine {

/// The typed text, which reports keyboard input to the box's delegate.
class EditBox::Field : public TextField {
public:
    static Field* create(EditBox* box)
    {
        auto* field = make<Field>();
        field->box_ = box;
        field->setTouchEnabled(false);
        return field;
    }

    void copy(const Field& other) { copyFrom(other); }

    void beginEditing() override
    {
        if (isEditing()) return;
        TextField::beginEditing();
        tell(&EditBoxDelegate::editingBegan);
        if (isEditing()) setCursor(getLetterCount());
    }

    void inputText(std::string_view text) override
    {
        change([&] { TextField::inputText(text); });
    }
    void inputDelete() override
    {
        change([&] { TextField::inputDelete(); });
    }
    void inputReturn() override
    {
        TextField::inputReturn();
        tell(&EditBoxDelegate::editingReturned);
    }
    void inputEnded() override
    {
        TextField::inputEnded();
        tell(&EditBoxDelegate::editingEnded);
    }
    Node* inputNode() override { return box_; }

private:
    void tell(void (EditBoxDelegate::*event)(EditBox*))
    {
        if (EditBoxDelegate* delegate = box_->delegate_.get()) (delegate->*event)(box_);
    }

    template <class F>
    void change(F edit)
    {
        const std::string before = getString();
        edit();
        if (getString() == before) return;
        if (EditBoxDelegate* delegate = box_->delegate_.get()) delegate->textChanged(box_, std::string(getString()));
    }

    EditBox* box_ = nullptr;
};

EditBox* EditBox::create(Size size, std::string_view background) { return make<EditBox>(size, background); }

bool EditBox::init(Size size, std::string_view background)
{
    Widget::init();
    background_ = ImageView::create(background);
    background_->setFitsPicture(false);
    field_ = Field::create(this);
    addLook(background_);
    addLook(field_);
    setContentSize(size);
    setTouchEnabled(true);
    return true;
}

void EditBox::setContentSize(Size size)
{
    Widget::setContentSize(size);
    if (field_) place();
}

void EditBox::place()
{
    const Size size = getContentSize();
    const float edge = std::min(size.height / 4, size.width / 8);
    background_->setContentSize(size);
    background_->setPosition(size.width / 2, size.height / 2);
    field_->setContentSize({size.width - 2 * edge, size.height});
    field_->setPosition(size.width / 2, size.height / 2);
}

void EditBox::setDelegate(Weak<EditBoxDelegate> delegate) { delegate_ = std::move(delegate); }
void EditBox::setString(std::string_view text) { field_->setString(text); }
const std::string& EditBox::getString() const { return field_->getString(); }
void EditBox::setPlaceholder(std::string_view text) { field_->setPlaceholder(text); }
void EditBox::setPlaceholderColor(Color color) { field_->setPlaceholderColor(color); }
void EditBox::setTextColor(Color color) { field_->setTextColor(color); }
void EditBox::setFont(std::string_view file) { field_->setFont(file); }
void EditBox::setFontSize(float size) { field_->setFontSize(size); }
void EditBox::setMaxLength(int letters) { field_->setMaxLength(letters); }
void EditBox::beginEditing() { field_->beginEditing(); }
bool EditBox::endEditing() { return field_->endEditing(); }
bool EditBox::isEditing() const { return field_->isEditing(); }

void EditBox::onTouchEnded(const Touch& touch)
{
    Widget::onTouchEnded(touch);
    if (!isOnScene()) return;
    if (isEditing())
        field_->setCursorAt(touch.getPosition());
    else
        beginEditing();
}

void EditBox::copyFrom(const Widget& other)
{
    const auto& box = static_cast<const EditBox&>(other);
    background_->getSprite()->setPicture(box.background_->getSprite()->getPicture());
    static_cast<Field*>(field_)->copy(static_cast<const Field&>(*box.field_));
    Widget::copyFrom(other);
}

}  // namespace engine
