/*
 * Checks that the end of a clip on one object is passed on to a receiver on another, and that a
 * target without a receiver is reported.
 */
#include "spare/effects/AnimatorEndAnimationProxy.h"

#include "engine/EngineTest.h"
#include "engine/animation/ClipCall.h"
#include "engine/data/Describe.h"

namespace quib {

struct Audience : Component, IEndAnimationProxy {
    // Appending makes a second delivery visible as a doubled name.
    void AnimationEnded(const std::string& name) override { ended += name; }
    std::string ended;

    BOOST_DESCRIBE_CLASS(Audience, (Component), (), (), ())
};
REGISTER_COMPONENT(Audience)

namespace {

class AnimatorEndAnimationProxyTest : public EngineTest {};

TEST_F(AnimatorEndAnimationProxyTest, AnotherObjectHearsThatAClipHasEnded) {
    auto& proxy = Make<AnimatorEndAnimationProxy>("stage");
    const auto& audience = Make<Audience>("audience");
    proxy.target = &audience.Owner();
    // The call arrives by method name, and its text becomes the clip's name.
    CallOnComponents(proxy.Owner(), "AnimationEnded", {0, "boum", nullptr});
    EXPECT_EQ(audience.ended, "boum");
    // The proxy does not count as a receiver itself.
    proxy.target = &proxy.Owner();
    proxy.AnimationEnded("plop");
    EXPECT_EQ(TakeErrors(),
              "No IEndAnimationProxy configured on target stage. Animation ended with name plop.\n");
}

}  // namespace
}  // namespace quib
