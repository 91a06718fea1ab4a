namespace Qov.Engine;

/// <summary>For developers: while it is on, the log tells every cue that is played, also one that nobody hears.</summary>
public sealed class SoundReporter : Component
{
    internal static void Report(CueSheet sheet, Cue cue, bool isHeard)
    {
        if (Sounds.Reporters > 0)
            Log.Info($"sound at {Sounds.Mixer.Position / (double)Sounds.Mixer.Rate:0.00} s: {sheet.Name} {cue.Id} {cue.Name}"
                + (isHeard ? "" : " stays silent, no wave bank has it"));
    }

    protected internal override void OnEnabled() => Sounds.Reporters++;
    protected internal override void OnDisabled() => Sounds.Reporters--;
}
