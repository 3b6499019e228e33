// A row or column of tabs, one of them selected. The first selection happens by itself once the bar is on screen, so
// the owner has finished building when its callback runs. Tabs count from 1.
#pragma once

#include <string>
#include <vector>

#include "engine/Node.h"
#include "kit/Callback.h"

namespace qv {

class ScrollView;
class qvButton;

enum class TabDirection : std::uint8_t { Column, Row };

struct TabOptions {
    std::vector<std::string> textArray{};
    Callback<int, bool> callback{};  // the tab, and whether it is the first selection
    TabDirection direction = TabDirection::Column;
    float spaceX = 0, spaceY = 0;  // between tabs of a row, of a column
    Size size{};                   // empty: as large as all tabs together
    bool scroll = false;           // scrolls, with an arrow at both ends
    int defaultIndex = 1;
    std::string normalPath = "common/tab1.png", selectPath = "common/tab2.png";
    float selOffx = 0;  // shift of the selected tab
    bool flippedX = false;
    float scaleX = 1;
    Vec2 offset{};  // of the texts
    float default_labelPositionX = 0,
          curSel_labelPositionX = 0;  // shift of the texts of the others and of the selected
};

class qvTab : public Node {
public:
    explicit qvTab(TabOptions);

    void setSelectTabIndex(int index, bool first = false);  // calls the callback
    void setSelectTabIndexNotCallBack(int index);
    int index() const { return selected_ + 1; }  // 0: none yet
    const std::vector<qvButton*>& getButtonArray() const { return buttonArray_; }
    void setEnabled(bool);

private:
    void addTabs(Size tab);
    void addScrolling(Size all);
    void step(int by);
    void click(int index);
    bool select(int index);
    void showSelected();

    TabOptions options_;
    std::vector<qvButton*> buttonArray_;
    std::vector<Vec2> pointArray_;
    int selected_ = -1;
    ScrollView* scroll_ = nullptr;
    qvButton *btnPrevious_ = nullptr, *btnNext_ = nullptr;
};

}  // namespace qv
