/*
 * Shapes random noise with two band filters and adds it to the stereo sound, frame by frame. The
 * constructor reads the settings once; Play keeps its filters and dice to itself, so notes share
 * no state.
 */
namespace Qov.Content;

/// <summary>Moving air, cloth, dust, paper: noise around the note's pitch.</summary>
public sealed class AirInstrument : Instrument
{
    readonly float attack, release, focus, grain, width;

    public AirInstrument(SoundLine line)
    {
        var set = line.Settings("attack", "release", "focus", "grain", "width");
        attack = set.GetValueOrDefault("attack", 0.1f);
        release = set.GetValueOrDefault("release", 0.2f);
        focus = set.GetValueOrDefault("focus", 0.4f); // from a breath (0) to a whistle (1)
        grain = set.GetValueOrDefault("grain"); // crumbs a second; 0: a steady stream
        width = set.GetValueOrDefault("width", 0.6f);
    }

    public override void Play(in Note note, StereoSound into)
    {
        // Seeded by the note, so the same note repeats the same noise.
        var dice = new Dice(note.Seed);
        int start = (int)(note.Start * StereoSound.Rate), end =
            Math.Min(into.Frames, start + (int)((note.Length + release) * StereoSound.Rate));
        Filter middle = new(1000), side = new(1000);
        float crumb = 0, place = 0, chance = grain / StereoSound.Rate;
        for (int i = start; i < end; i++)
        {
            double time = (double)(i - start) / StereoSound.Rate;
            // The pitch is renewed every 32 frames, not at each one. The slide is complete at the
            // note's end and holds through the release.
            if ((i - start) % 32 == 0)
            {
                double hertz = Pitch.Frequency(note.Pitch + note.Slide * Math.Min(1, time / note.Length));
                middle.Set(hertz, focus);
                side.Set(hertz * 1.07, focus);
            }
            float level = (float)(Math.Min(1, time / attack) * (time < note.Length ? 1 : Math.Pow(1 - (time - note.Length) / release, 2)));
            float value = dice.Next(), other = dice.Next();
            if (grain > 0)
            {
                // The throw, brought from -1..1 to 0..1, starts a crumb; it fades to half in about
                // 173 frames.
                if (dice.Next() * 0.5f + 0.5f < chance)
                {
                    crumb = 1;
                    place = dice.Next() * 0.4f;
                }
                crumb *= 0.996f;
                value *= crumb * 2.5f;
                other *= crumb * place * 2.5f;
            }
            // Squares the envelope: halfway through the attack 0.5 becomes 0.25, before force.
            level *= level * note.Force * 2;
            float centre = middle.Band(value) * level, apart = side.Band(other) * level * width;
            // The side noise has opposite signs left and right, so it cancels in mono.
            into.Left[i] += centre + apart;
            into.Right[i] += centre - apart;
        }
    }
}
