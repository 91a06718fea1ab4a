/*
 * Plays and stops timelines through the proxy, turning the authored numbers into ids first.
 */
using GwSystem.GwTool;

namespace Qov;

partial class DoPlayTimeline
{
    protected override void Enter(dtbattle.CharacterProxy proxy) =>
        proxy.PlayTimeline(IdOf(timelineNumber), NameOf(timelineNumber) ?? "", managementId: 0, loopPlay: false);
}

partial class DoPlaySequentialTimeline
{
    protected override void Enter(dtbattle.CharacterProxy proxy)
    {
        // Any type but Stop sets up the in, loop and out parts and plays them.
        if (actionType == ActionType.Stop)
            proxy.StopActionSetSequentialTimeline();
        else
            proxy.SetupAndPlayActionSetSequentialTimeline(IdOf(timelineNumberIn), IdOf(timelineNumberLoop), IdOf(timelineNumberOut));
    }
}
