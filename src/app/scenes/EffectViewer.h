#pragma once

#include <string>
#include <vector>

#include "app/scenes/ClipEffect.h"
#include "app/scenes/Fighter.h"
#include "app/scenes/Jukebox.h"

namespace quib {

/// A tool for tuning effects: one figure strikes another. Its pages of buttons play everything that can
/// happen on the battlefield, and single clips, sounds and pieces of music.
class EffectViewer : public Component {
public:
    /// Plays the current striker's first attack.
    void Strike();
    void NextStriker() { ChangeFigure(strikerIndex); }
    void NextTarget() { ChangeFigure(targetIndex); }
    /// Switches between striking away from the player and towards him.
    void TurnAround();

    /// Shows the page "clips", "views", "sounds", "music", or that of a group of acts.
    void ShowPage(std::string name);
    void Choose(const std::string& choice);

protected:
    void OnFirstFrame() override;

private:
    struct Figure {
        std::string name;  // such as "quib"
        ClipEffect hurt;
        ClipEffect death;
        std::vector<std::string> clips{"idle", "walk", "attack", "hit", "death"};

        BOOST_DESCRIBE_CLASS(Figure, (), (name, hurt, death, clips), (), ())
    };

    /// Something a character does, or that happens to it.
    struct Act {
        std::string name;
        std::string striker;   // "quib", "figures/egg" or "field/chest.svg"; empty: the current striker
        std::string becomes;   // the thing's picture from the impact on
        ClipEffect strike;     // plays where the striker stands
        bool isCombo = false;  // the partner helps
        Effect center;         // plays between the two in a combo
        Effect blow;           // plays in each cell the attack reaches
        int reach = 1;         // number of cells ahead of the striker
        float pace = 0;        // seconds between two cells

        BOOST_DESCRIBE_CLASS(Act, (), (name, striker, becomes, strike, isCombo, center, blow, reach, pace),
                             (), ())
    };

    struct Group {
        std::string name;
        std::vector<Act> acts;

        BOOST_DESCRIBE_CLASS(Group, (), (name, acts), (), ())
    };

    Act* FindAct(const std::string& name);
    void ChangeFigure(size_t& index);
    void ShowFigures();
    void ShowName(const Ref<Object>& button, const std::string& shown);
    void Begin(Act& act);
    Routine Perform(Act act);
    glm::vec3 MiddleOfHeroes() const;
    void PlayTargetHit();
    Routine Walk();
    void AddChoice(const std::string& choice);

    std::vector<Figure> figures;
    Effect step;
    ClipEffect help;  // the partner's part in a combo
    std::vector<Group> groups;
    std::vector<std::string> views, sounds, music;  // lists of all there are, by name: "shake-hit"
    Ref<Fighter> striker, target, partner;
    Ref<Object> strikerButton, targetButton;
    Ref<Object> choices;
    Ref<Object> choiceButton;  // template
    Ref<Jukebox> jukebox;

    size_t strikerIndex = 0;
    size_t targetIndex = 2;
    bool isUpward = false;
    int blows = 0;
    std::string page;
    RoutineHandle striking;

    BOOST_DESCRIBE_CLASS(EffectViewer, (Component), (), (),
                         (figures, step, help, groups, views, sounds, music, striker, target, partner,
                          strikerButton, targetButton, choices, choiceButton, jukebox))
};

}  // namespace quib
