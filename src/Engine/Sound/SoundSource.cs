namespace Qov.Engine;

public enum SoundStatus { Stopped, Preparing, Playing, Ended, Error }

/// <summary>Plays one cue at a time, from where its object stands. A new one lets the old one die away.</summary>
public sealed class SoundSource : Component
{
    const double AtOnce = 0.008; // a click is heard if it is any shorter
    const float MostSofter = 0.35f;

    Cue? cue;
    Samples? samples;
    int voice, lastWave = -1;
    float pitch = 1, touch = 1;

    public SoundStatus Status { get; private set; }

    public bool IsPlaying => Status is SoundStatus.Preparing or SoundStatus.Playing;

    /// <summary>The one volume that it has: it stays until it is set again.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>A category beside those that the cue itself has.</summary>
    public string? Category { get; set; }

    /// <summary>Only so many voices of a group sound at once; -1 for none.</summary>
    public int VoiceGroup { get; set; } = -1;

    public bool IsPaused { get; set; }

    public void Play(CueSheet sheet, int id)
    {
        Stop();
        cue = sheet.Find(id);
        if (cue is null)
            Log.Missing("cue", $"{sheet.Name} {id}");
        samples = cue is null ? null : sheet.Open(cue.Waves[lastWave = Choose(cue.Waves.Count)]);
        if (cue is not null)
            SoundReporter.Report(sheet, cue, samples is not null);
        if (cue is null || samples is null)
        {
            Status = SoundStatus.Error;
            return;
        }
        pitch = cue.Vary == 0 ? 1 : MathF.Pow(2, cue.Vary * (Chance.Looks.NextSingle() * 2 - 1) / 12);
        touch = 1 - MathF.Min(cue.Vary * 0.2f, MostSofter) * Chance.Looks.NextSingle(); // no two blows are equally hard
        Sounds.Prepare(samples);
        Sounds.Begin(this);
        var (left, right) = Loudness(out bool paused);
        voice = Sounds.Mixer.Start(new VoiceOrder
        {
            Samples = samples, LoopStart = cue.LoopStart, LoopEnd = cue.LoopEnd, Left = left, Right = right, Pitch = pitch, Paused = paused,
        });
        Status = voice == 0 ? SoundStatus.Error : SoundStatus.Preparing;
    }

    /// <summary>Lets the sound die away as its cue says.</summary>
    public void Stop() => Stop(cue?.Release ?? 0);

    /// <summary>Cuts it off.</summary>
    public void StopNow() => Stop(AtOnce);

    protected internal override void OnDestroyed() => Stop();

    /// <summary>Another voice takes its place.</summary>
    internal void End()
    {
        StopNow();
        Status = SoundStatus.Ended;
    }

    /// <summary>Tells the mixer what has changed since the last frame. False once there is nothing more to hear.</summary>
    internal bool Follow()
    {
        if (!IsPlaying)
            return false;
        if (samples!.Failed || !Sounds.Mixer.IsAlive(voice))
        {
            Status = samples.Failed ? SoundStatus.Error : SoundStatus.Ended;
            voice = 0;
            samples = null;
            return false;
        }
        if (Status == SoundStatus.Preparing && Sounds.Mixer.HasStarted(voice))
            Status = SoundStatus.Playing;
        var (left, right) = Loudness(out bool paused);
        Sounds.Mixer.Set(voice, left, right, pitch, paused);
        return true;
    }

    void Stop(double seconds)
    {
        if (voice != 0)
            Sounds.Mixer.Stop(voice, seconds);
        voice = 0;
        samples = null;
        Status = SoundStatus.Stopped;
    }

    int Choose(int count)
    {
        if (count < 2)
            return 0;
        return lastWave < 0 ? Chance.Looks.Next(count) : (lastWave + 1 + Chance.Looks.Next(count - 1)) % count;
    }

    (float Left, float Right) Loudness(out bool paused)
    {
        float volume = Volume * cue!.Volume * touch;
        paused = IsPaused;
        Follow(Category, ref volume, ref paused);
        foreach (string name in cue.Categories)
            Follow(name, ref volume, ref paused);
        var (left, right) = Sounds.Hear(Object.Position, cue.Reach);
        return (left * volume, right * volume);
    }

    static void Follow(string? name, ref float volume, ref bool paused)
    {
        if (string.IsNullOrEmpty(name) || Sounds.FindCategory(name) is not { } category)
            return;
        volume *= category.Volume;
        paused |= category.IsPaused;
    }
}
