/*
 * Switches the timelines that mark a character as chosen, in a reversal, or in a time stop or
 * skip, by passing each request to timelineController. Without a controller the request is dropped
 * and not kept for later.
 */
using static Qov.dtbattle.CharacterTimelineController.SequentialTimelineType;

namespace Qov.dtbattle;

// How it looks while something special lasts.
public sealed partial class CharacterProxy
{
    /// <summary>The player chooses for it.</summary>
    public void SetTargetRing(bool on) => timelineController?.Switch(TargetRing, on);

    public void SetReversalMode(ReversalType type, bool loopStart, bool outPlay) =>
        timelineController?.SetReversalMode(type, loopStart, outPlay);

    /// <summary>Its team is in a reversal.</summary>
    public void SetReversalChara(bool on, bool outPlay) => timelineController?.Switch(ReversalChara, on, outPlay);

    public void SetTimeStopMode(bool on, bool loopStart, bool outPlay) => Switch(TimeStop, on, loopStart, outPlay);
    public void SetTimeSkipMode(bool on, bool loopStart, bool outPlay) => Switch(TimeSkip, on, loopStart, outPlay);

    /// <summary>
    /// Only one flag counts per call: loopStart when switching on, outPlay when switching off. So
    /// (TimeStop, false, true, false) becomes Stop(TimeStop, false).
    /// </summary>
    void Switch(CharacterTimelineController.SequentialTimelineType type, bool on, bool loopStart, bool outPlay)
    {
        if (on)
            timelineController?.Play(type, loopStart);
        else
            timelineController?.Stop(type, outPlay);
    }
}
