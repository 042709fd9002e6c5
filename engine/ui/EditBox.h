#pragma once

#include "engine/ui/ImageView.h"
#include "engine/ui/TextField.h"

namespace engine {

class EditBox;

class EditBoxDelegate {
public:
    virtual ~EditBoxDelegate() = default;
    virtual void editingBegan(EditBox* box) { (void)box; }                                      ///< may change text and placeholder
    virtual void textChanged(EditBox* box, const std::string& text) { (void)box, (void)text; }  ///< typing only
    virtual void editingEnded(EditBox* box) { (void)box; }
    virtual void editingReturned(EditBox* box) { (void)box; }
};

/// A text field on a picture, which reports to a delegate.
class EditBox : public Widget {
public:
    static EditBox* create(Size size, std::string_view background = {});
    bool init(Size size, std::string_view background);

    void setDelegate(Weak<EditBoxDelegate> delegate);
    void setString(std::string_view text);
    const std::string& getString() const;
    void setPlaceholder(std::string_view text);
    void setPlaceholderColor(Color color);
    void setTextColor(Color color);
    void setFont(std::string_view file);
    void setFontSize(float size);
    void setMaxLength(int letters);
    void beginEditing();  ///< works even if touches are off
    bool endEditing();    ///< returns whether it was being edited
    bool isEditing() const;
    ImageView* getBackground() const { return background_; }

    void onTouchEnded(const Touch& touch) override;
    void setContentSize(Size size) override;

protected:
    Widget* createClone() const override { return EditBox::create(getContentSize()); }
    void copyFrom(const Widget& other) override;

private:
    class Field;
    void place();

    Weak<EditBoxDelegate> delegate_;
    ImageView* background_ = nullptr;
    TextField* field_ = nullptr;
};

}  // namespace engine
