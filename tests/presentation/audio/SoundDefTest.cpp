/*
 * Asks a sound definition for playlists and writes the chosen items down as letters, so that order
 * and chance can be read from a string. Most tests need no audio for this: GetPlaylist() decides
 * whether a play happens and with which item, and Next() moves a playlist on. The last test does
 * play sounds, to show that they leave the world's random numbers alone.
 */
#include <algorithm>

#include "engine/basics/Random.h"
#include "presentation/audio/AudioTest.h"

namespace quib {
namespace {

class SoundDefTest : public AudioTest {
protected:
    /// The items chosen in several plays of a sound, one letter each, or "-" for none.
    std::string Played(SoundDef& sound, int plays) {
        std::string played;
        for (int i = 0; i < plays; ++i) {
            const auto playlist = sound.GetPlaylist();
            // No playlist and a playlist without an item both give "-".
            played += playlist ? Letter(sound, playlist->Current()) : '-';
        }
        return played;
    }
    static char Letter(const SoundDef& sound, const SoundItem* item) {
        // The letter is the item's place in the vector, so the pointer has to point into this
        // sound's own items: the third one gives 'c'.
        return item ? char('a' + (item - sound.items.data())) : '-';
    }

    AudioClip& clip = Clip(1);
    // All three items share a clip, so they differ by their place alone.
    SoundDef& sound = Define({&clip, &clip, &clip});
};

TEST_F(SoundDefTest, PlaysOfASoundFollowEachOtherAndContinuousOnesBeginAnew) {
    // The definition remembers where the last play stood. With `continuous` set each playlist
    // starts at the first item, and Next() does the moving.
    EXPECT_EQ(Played(sound, 4), "abca");
    sound.continuous = true;
    EXPECT_EQ(Played(sound, 2), "aa");
    const auto playlist = sound.GetPlaylist();
    EXPECT_EQ(Letter(sound, sound.Next(*playlist)), 'b');
    SoundDef& first = Define({&clip, &clip});
    first.mode = SoundItemSelection::FirstOnly;
    EXPECT_EQ(Played(first, 3), "aaa");
}

TEST_F(SoundDefTest, PartialRandomTakesAllButNeverTheSameTwice) {
    sound.mode = SoundItemSelection::PartialRandom;
    const std::string played = Played(sound, 300);
    // No two neighbours may be equal, also across separate plays.
    EXPECT_EQ(std::ranges::adjacent_find(played), played.end()) << played;
    for (char letter : {'a', 'b', 'c'})
        EXPECT_NEAR(std::ranges::count(played, letter), 100, 25) << letter;
}

TEST_F(SoundDefTest, SilentItemsAreNotChosen) {
    // Each of the three items is ruled out in another way: switched off, without a clip, and with
    // no chance.
    sound.items[0].enabled = false;
    sound.items[1].clip = nullptr;
    EXPECT_EQ(Played(sound, 3), "ccc");
    sound.items[2].probability = 0;
    EXPECT_EQ(Played(sound, 2), "--");
    EXPECT_EQ(Played(Define({}), 1), "-");
}

TEST_F(SoundDefTest, ChanceDecidesWhetherASoundPlaysAndWhetherItsItemChanges) {
    sound.probability = 0.5f;
    const std::string played = Played(sound, 400);
    // The standard deviation of 400 even chances is 10, so a tolerance of 50 practically never
    // fails by accident.
    EXPECT_NEAR(std::ranges::count(played, '-'), 200, 50);

    sound.continuous = true;
    std::shared_ptr<Playlist> playlist;
    // The chance also applies here, so it may take several attempts to get a playlist.
    while (!playlist)
        playlist = sound.GetPlaylist();
    int changes = 0;
    for (int i = 0; i < 400; ++i) {
        const SoundItem* before = playlist->Current();
        changes += sound.Next(*playlist) != before;
    }
    EXPECT_NEAR(changes, 200, 50);
}

/// Sounds end by the audio clock. If they used the game's random numbers, a tape's replay would differ from
/// the recorded game.
TEST_F(SoundDefTest, SoundsDontUseTheGamesRandomNumbers) {
    world.random.Seed(5);
    const float expected = world.random.Value();
    // Seeding again rewinds the generator. A single number drawn by the sounds would make the last
    // line see a later value than `expected`.
    world.random.Seed(5);
    sound.mode = SoundItemSelection::Random;
    sound.probability = 0.5f;
    sound.randomPitch = sound.randomVolume = 0.1f;
    for (int i = 0; i < 10; ++i)
        Play(sound);
    RunSeconds(1);
    EXPECT_EQ(world.random.Value(), expected);
}

}  // namespace
}  // namespace quib
