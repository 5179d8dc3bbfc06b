#pragma once

#include <string>
#include <vector>

#include "app/scenes/ClipEffect.h"
#include "app/scenes/Fighter.h"
#include "app/scenes/Jukebox.h"

namespace quib {

/// One figure strikes another one, and whoever tunes an effect watches. A page of buttons plays all clips,
/// effects, sounds and pieces of music by themselves.
class EffectShow : public Component {
public:
    void Strike();
    void NextStriker() { ChangeFigure(strikerIndex); }
    void NextTarget() { ChangeFigure(targetIndex); }
    /// Strikes away from the player, or towards him.
    void TurnAround();

    /// "clips", "effects", "views", "sounds" or "music".
    void ShowPage(std::string name);
    void Choose(const std::string& choice);

protected:
    void OnFirstFrame() override;

private:
    struct Figure {
        std::string name;   // "quib"
        ClipEffect strike;  // what it does
        Effect blow;        // what that does to the other one
        ClipEffect hurt;
        ClipEffect death;
        std::vector<std::string> clips{"idle", "walk", "attack", "hit", "death"};

        BOOST_DESCRIBE_CLASS(Figure, (), (name, strike, blow, hurt, death, clips), (), ())
    };

    void ChangeFigure(size_t& index);
    void ShowFigures();
    void ShowName(const Ref<Object>& button, const Figure& shown);
    Routine PerformStrike();
    Routine Walk();
    void AddChoice(const std::string& choice);

    std::vector<Figure> figures;
    Effect step;
    std::vector<std::string> effects, views, sounds, music;  // all there are, as in "hit"
    Ref<Fighter> striker, target;
    Ref<Object> strikerButton, targetButton;
    Ref<Object> choices;
    Ref<Object> choiceButton;  // the template
    Ref<Jukebox> jukebox;

    size_t strikerIndex = 0;
    size_t targetIndex = 2;
    bool isUpward = false;
    int blows = 0;
    std::string page;
    RoutineHandle striking;

    BOOST_DESCRIBE_CLASS(EffectShow, (Component), (), (),
                         (figures, step, effects, views, sounds, music, striker, target, strikerButton,
                          targetButton, choices, choiceButton, jukebox))
};

}  // namespace quib
