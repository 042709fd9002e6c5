#include "items/screens/GradeStars.h"

#include "ui/Screen.h"

#include <algorithm>

namespace {

constexpr std::string_view kStar = "res/dev/ui/common/icon/img/icon_grade_star_big_%02d.png";
constexpr int kPlainStars = 5;
constexpr int kMostStars = 10;

}  // namespace

void GradeStars::setGrade(int grade)
{
    removeAll();
    const int count = std::clamp(grade, 1, kMostStars);
    for (int index = 0; index < count; ++index) {
        auto* star = ui::addPicture(this, engine::format(kStar, index < kPlainStars ? 1 : 2), {.at = UIPoint::BottomCenter});
        star->setPositionX((float(index) - float(count - 1) / 2) * star->getContentSize().width / 2);
    }
}
