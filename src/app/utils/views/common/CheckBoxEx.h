#pragma once

#include "engine/base/Color.h"
#include "engine/scene/Node.h"

#include <functional>
#include <string>

class Label;
class NineSlice;

/// A picture to choose by a tap: an item of a list of which one is chosen, or a box to tick. Without a second picture
/// it serves as a button. A drag is no tap, so a list can be scrolled by its items.
///
/// Several of them are no group by themselves: when one calls back, its owner calls `setDefault` on the others.
class CheckBoxEx : public Node {
public:
    struct Picture {
        std::string image;
        /// Both for a picture that stretches; see NineSlice.
        Rect rect{};
        Size size{};
        /// Of the second picture: it lies around the first one instead of taking its place.
        bool border = false;
        /// Plays over the first picture, by its name.
        std::string animateName{};

        Picture(const char* image = "") : image(image) {}
        Picture(std::string image, Rect rect = {}, Size size = {}, bool border = false, std::string animateName = {})
            : image(std::move(image)), rect(rect), size(size), border(border), animateName(std::move(animateName))
        {
        }
    };
    using Callback = std::function<void(bool selected, CheckBoxEx& box)>;
    /// Along which a drag is told from a tap.
    enum class Way { Any, Vertical, Horizontal };

    explicit CheckBoxEx(const Picture& image, const Picture& selected = {}, Callback func = nullptr, Way way = Way::Any,
                        bool setDark = false, bool isScale = false);

    /// A second tap takes the choice back.
    CheckBoxEx& setCheckBoxType();
    /// Calls back only when the choice changes. Otherwise each tap does, also on a chosen box.
    CheckBoxEx& closeRepeatResponse();

    bool isSelected() const { return isClicked_; }
    void setSelected(bool notify = true);
    /// Tells the callback only in a box to tick.
    void setDefault(bool notify = true);
    void changeSelected(bool selected, bool notify = true);

    /// A disabled box neither takes touches nor changes. Its picture may be covered by another one.
    CheckBoxEx& setEnabled(bool enabled);
    void setEnabledImage(const std::string& image);
    /// Another picture for the box that is not chosen.
    void changeEnabled(const Picture& image);
    void setTouchEnabled(bool enabled) { isTouchEnabled_ = enabled; }
    /// Takes taps only within a rectangle, in the coordinates of the parent's parent.
    void setClickRect(const Rect& area) { clickRect_ = area; }

    /// Shrinks while it is pressed.
    CheckBoxEx& setIsScale(bool isScale);
    /// These change the picture and not the box.
    void setColor(Color color) override;
    void TintTo(float seconds, Color color);
    CheckBoxEx& scale(float scale);
    using Node::scale;

    /// A text that changes its colour with the box.
    void setLabel(Label& label);
    Color ttf_def_color{153, 85, 48};
    Color ttf_select_color{255, 0, 0};

private:
    bool begin(const Touch& touch);
    void move(const Touch& touch);
    void release(bool tapped);
    void showSelected();
    void showPicture(const Picture& picture);
    void changeLabelColor();
    void tell(bool selected);

    Picture image_;
    Picture selected_;
    Callback func_;
    Way way_;
    bool setDark_;
    bool isScale_;
    NineSlice* obj_;
    Ref<Node> disabled_;
    Ref<Label> label_;
    Rect clickRect_;

    bool isClicked_ = false;
    bool isEnable_ = true;
    bool isTouchEnabled_ = true;
    bool repeatResponse_ = true;
    bool isCheckBoxType_ = false;
    bool canClick_ = false;
    Vec2 unpressedScale_;
};
