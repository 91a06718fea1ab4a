using Qov.Content;

namespace Qov.Tests.Sound;

/// <summary>A test that hears: real packs with short tones, and everything that leaves the mixer.</summary>
public abstract class SoundTest : EngineTest
{
    /// <summary>A path that holds the names of packs, as a player's own folder may.</summary>
    protected static readonly string folder = Path.Combine(Path.GetTempPath(), $"qov-{Environment.ProcessId}", "common", "1001");

    static readonly Dictionary<(int, double), byte[]> tones = [];
    float[] heard = [];

    /// <summary>The highest value that has left the mixer.</summary>
    protected float Loudest { get; private set; }

    protected SoundTest()
    {
        (Folders.Data, Folders.Application) = (Path.Combine(folder, "data"), Path.Combine(folder, "app"));
        Directory.CreateDirectory(Folders.Downloads);
        Directory.CreateDirectory(Folders.Application);
        foreach (string file in new[] { ResourceConst.SoundAuthFilePath, ResourceConst.SoundInAppAuthFilePath })
            File.WriteAllText(file, "");
        MenuLayer.Register();
        new SceneObject("root").Add<QovManager>();
        Sounds.Recorder = sound =>
        {
            heard = sound.ToArray();
            Loudest = Math.Max(Loudest, heard.Max(Math.Abs));
        };
        Game.Step();
    }

    public override void Dispose()
    {
        QovManager.Instance?.DestorySingleton();
        Directory.Delete(Path.GetFullPath(Path.Combine(folder, "../..")), recursive: true);
        base.Dispose();
    }

    protected static void Step(double seconds)
    {
        for (double end = Clock.RealTime + seconds - 0.001; Clock.RealTime < end;)
            Game.Step();
    }

    /// <summary>How loud a tone of so many hertz is in the last frame, from 0 to 1.</summary>
    protected double Hear(int hertz)
    {
        double sine = 0, cosine = 0;
        int frames = heard.Length / 2;
        for (int i = 0; i < frames; i++)
        {
            double angle = 2 * Math.PI * hertz * i / Sounds.Mixer.Rate;
            sine += heard[i * 2] * Math.Sin(angle);
            cosine += heard[i * 2] * Math.Cos(angle);
        }
        return Math.Sqrt(sine * sine + cosine * cosine) / frames * 4;
    }

    /// <summary>A sheet whose cue n is a tone, half as loud as can be, of 60 * n hertz: that fits a frame.</summary>
    protected static byte[] Sheet(params (int id, int hertz, double seconds)[] cues) => new CueSheetFile
    {
        Cues = [.. cues.Select(cue => new Cue { Id = cue.id, Waves = [$"{cue.hertz}"], Categories = ["BGM"],
            LoopEnd = cue.seconds > 0 ? 0 : StereoSound.Rate })],
        Waves = [.. cues.DistinctBy(cue => cue.hertz).Select(cue => new Wave($"{cue.hertz}", StereoSound.Rate, 1, Frames(cue.seconds)))],
    }.Write();

    protected static byte[] Bank(params (int hertz, double seconds)[] waves) =>
        Pack(0, [.. waves.Select(wave => ($"{wave.hertz}", Tone(wave.hertz, wave.seconds)))]);

    protected static byte[] Pack(ulong key, params (string name, byte[] bytes)[] files)
    {
        var pack = new MemoryStream();
        SoundPack.Write(pack, [.. files.Select(file => KeyValuePair.Create(file.name, file.bytes))], key, name => name.EndsWith(".acf"));
        return pack.ToArray();
    }

    protected static byte[] Configuration(params int[] voiceLimits) =>
        new SoundConfiguration { Categories = ["BGM", "SE", "VOICE", "PAUSE_STOP"], VoiceLimits = [.. voiceLimits] }.Write();

    static int Frames(double seconds) => (int)((seconds > 0 ? seconds : 1) * StereoSound.Rate);

    static byte[] Tone(int hertz, double seconds)
    {
        if (tones.TryGetValue((hertz, seconds), out byte[]? ogg))
            return ogg;
        var sound = new StereoSound(Frames(seconds));
        for (int i = 0; i < sound.Frames; i++)
            sound.Left[i] = sound.Right[i] = 0.5f * MathF.Sin(2 * MathF.PI * hertz * i / StereoSound.Rate);
        return tones[(hertz, seconds)] = OggFile.Write(sound, mono: true);
    }
}
