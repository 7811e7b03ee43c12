#pragma once

#include "engine/platform/Headless.h"
#include "engine/scene/Stage.h"

#include <string>
#include <vector>

/// Opens a look on a stage without a window, and does with it what the options of `tools/look` say.
class Viewer {
public:
    Viewer(Headless& screen, std::string name) : screen_(screen), name_(std::move(name)) {}
    ~Viewer();

    /// Carries out an option of `tools/look`. Any but "--lang", "--game", "--sheet" and "--size" opens the view, if it
    /// is not open yet.
    void carryOut(const std::string& option, const std::string& value);
    void save(const std::string& file);
    bool saved() const { return saved_; }

    const std::string& name() const { return name_; }
    /// Returns the stage with the view, and opens the view if no option has done so.
    Stage& stage();
    /// Opens the view anew, as if for the first time.
    void open();
    void play(float seconds);
    Image picture() { return screen_.picture(stage()); }

private:
    void show();
    void measure(float seconds);
    void tap(const std::string& target);
    void type(const std::string& text);
    void drag(const std::vector<float>& path);
    void setLanguage(const std::string& language);
    void chooseLanguage(const std::string& language);
    static void setGame(int id);
    void setSize(const std::vector<float>& pixels);

    Headless& screen_;
    Stage stage_;
    std::string name_;
    bool opened_ = false;
    bool saved_ = false;
};
