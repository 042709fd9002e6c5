#include "engine/ui/EditBox.h"
#include "tests/engine/ui/WidgetTest.h"

using namespace engine;

namespace {

struct Typing : WidgetTest {
    struct Form : Node, EditBoxDelegate {
        void editingBegan(EditBox*) override { test->note("began"); }
        void textChanged(EditBox*, const std::string& text) override { test->note(text); }
        void editingEnded(EditBox*) override { test->note("ended"); }
        void editingReturned(EditBox*) override { test->note("returned"); }
        Typing* test = nullptr;
    };

    Typing()
    {
        Form* form = make<Form>();
        form->test = this;
        scene()->addChild(form);
        box = place(EditBox::create({300, 60}), {0, 500, 300, 60});
        box->setDelegate(form);
    }

    EditBox* box = nullptr;
};

}  // namespace

TEST_F(Typing, CountsLettersNotBytesAndIgnoresUnconfirmedText)
{
    box->setMaxLength(3);
    tap({100, 530});
    TextInput::type("勇\n");
    TextInput::compose("zhe");
    EXPECT_EQ(box->getString(), "勇");
    TextInput::type("者💎ab");
    TextInput::type("c");
    TextInput::press(TextInput::Key::Delete);
    TextInput::press(TextInput::Key::Return);
    EXPECT_EQ(heard(), "began, 勇, 勇者💎, 勇者, ended, returned");
    EXPECT_FALSE(box->endEditing());
}

TEST_F(Typing, EndsBeforeAnotherButtonGetsItsTouch)
{
    button("ok", {0, 0, 100, 100});
    box->beginEditing();
    tap({50, 50});
    EXPECT_EQ(heard(), "began, ended, ok began, ok ended, ok clicked");
}

TEST_F(Typing, EndsWhenTheGameGoesToTheBackground)
{
    box->beginEditing();
    Input::background();
    Input::foreground();
    frames();
    EXPECT_EQ(heard(), "began, ended");
}

TEST_F(Typing, ReportsNothingWhenItsFieldIsDestroyed)
{
    box->beginEditing();
    box->remove();
    EXPECT_EQ(heard(), "began");
    EXPECT_EQ(TextInput::current(), nullptr);

    TextField::create()->beginEditing();
    frames();
    EXPECT_EQ(TextInput::current(), nullptr);
}

TEST_F(Typing, ContinuesAfterTheTappedLetterAndItsAccents)
{
    TextField* field = place(TextField::create(), {0, 0, 300, 60});
    field->setString("ที่ดี");
    field->beginEditing();
    tap({Label::create("ที่")->getContentSize().width, 30});
    TextInput::type("-");
    EXPECT_EQ(field->getString(), "ที่-ดี");

    const float letter = Label::create("W")->getContentSize().width;
    for (const auto& [share, typed] : {std::pair{0.3f, "-WW"}, {0.7f, "W-W"}}) {
        field->setString("WW");
        tap({share * letter, 30});
        TextInput::type("-");
        EXPECT_EQ(field->getString(), typed) << "the nearer gap";
    }
}
