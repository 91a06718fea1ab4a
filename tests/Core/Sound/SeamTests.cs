/*
 * Renders a small score to stereo sound, packs it as Ogg with its loop tags and plays it through a
 * Mixer at two output rates. The loop is found by comparing what leaves the mixer around the first
 * jump back with what left it one round earlier, where nothing had jumped yet. The score and its
 * instruments are read from text files in a temporary folder, which Dispose deletes.
 */
using Qov.Content;

namespace Qov.Tests.Sound;

public class SeamTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("qov").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>
    /// A piece with an intro, as players get it. Where it jumps back there must be the sound that is there without a jump:
    /// nothing cut, nothing doubled, no breath.
    /// </summary>
    [Theory]
    [InlineData(48000)]
    [InlineData(44100)]
    public void NobodyHearsWhereAPieceBeginsAnew(int rate)
    {
        File.WriteAllText($"{folder}/instruments", """
            harp  string decay 2 pluck 0.3
            choir choir-oo players 3 attack 0.4 release 0.8
            """);
        File.WriteAllText($"{folder}/piece", """
            tempo 120
            bar 4
            room room
            form Intro A
            loop A
            lead harp from 60
            pad choir from 55 tie 1
            [Intro] f
            lead | c5 e g c6 |
            [A] mf
            chords | Am7 | F | Dm7 | G |
            lead | 1 [2 3] 4 3 |
            pad | * |
            """);
        var (sound, start, end) = MusicRenderer.Render(Score.Read($"{folder}/piece", Instrument.ReadAll($"{folder}/instruments")));
        byte[] ogg = OggFile.Write(sound, mono: false, ("LOOPSTART", $"{start}"), ("LOOPLENGTH", $"{end - start}"));
        var samples = new Samples(StereoSound.Rate, 2, sound.Frames, () => ogg);
        samples.DecodeAll();
        // 4 bars of 4 beats at 120 beats a minute are 16 half seconds, so 8 seconds.
        Assert.Equal(8 * StereoSound.Rate, end - start); // four bars

        var mixer = new Mixer(rate);
        mixer.Start(new VoiceOrder { Samples = samples, LoopStart = start, LoopEnd = end, Left = 1, Right = 1, Pitch = 1 });
        // Both are in frames of the mixer's rate, while start and end count at StereoSound.Rate.
        // The product needs a long: 480000 frames times 48000 is about 23 billion.
        int round = 8 * rate, seam = (int)((long)end * rate / StereoSound.Rate);
        float[] heard = new float[(seam + rate) * 2];
        mixer.Render(heard);
        // Forty pieces of a millisecond, half of them before the seam. Multiplying before dividing
        // by 1000 lets neighbours meet without a gap at 44100 too, where a millisecond is 44.1
        // frames.
        for (int piece = -20; piece < 20; piece++)
        {
            double difference = 0, all = 0;
            for (int i = (seam + piece * rate / 1000) * 2; i < (seam + (piece + 1) * rate / 1000) * 2; i++)
            {
                // Left and right alternate in the array, so one round back is twice as many values
                // as frames.
                difference += Math.Pow(heard[i] - heard[i - round * 2], 2);
                all += Math.Pow(heard[i - round * 2], 2);
            }
            // The root is the error relative to the sound itself. The four pieces that touch the
            // seam have the tighter limit, so a click there cannot pass as a loss from packing.
            Assert.InRange(Math.Sqrt(difference / all), 0, piece is >= -2 and < 2 ? 0.06 : 0.15); // packing takes its share
        }
    }
}
