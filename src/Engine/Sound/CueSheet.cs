namespace Qov.Engine;

/// <summary>Cues by number, and the wave banks that hold their sounds. Cues whose bank isn't attached stay silent.</summary>
public sealed class CueSheet
{
    /// <summary>Longer sounds are decoded each time that they are played; the others are kept.</summary>
    const int LongSeconds = 12;

    readonly Dictionary<int, Cue> cues = [];
    readonly Dictionary<string, Wave> waves = [];
    readonly Dictionary<string, Samples> kept = [];
    readonly Dictionary<string, WeakReference<Samples>> passing = [];
    readonly List<(string Name, SoundPack Waves)> banks = [];

    internal CueSheet(string name, CueSheetFile file)
    {
        Name = name;
        foreach (var cue in file.Cues)
            cues[cue.Id] = cue;
        foreach (var wave in file.Waves)
            waves[wave.Name] = wave;
    }

    public string Name { get; }

    public Cue? Find(int id) => cues.GetValueOrDefault(id);

    public void Attach(string name, SoundPack bank)
    {
        Detach(name);
        banks.Add((name, bank));
        GetReady(bank);
    }

    /// <summary>What sounds at the moment is heard to its end.</summary>
    public void Detach(string name)
    {
        if (banks.RemoveAll(bank => bank.Name == name) == 0)
            return;
        kept.Clear();
        passing.Clear();
        foreach (var (_, bank) in banks)
            GetReady(bank);
    }

    /// <summary>So that no frame takes memory for a sound when it is first heard. None is decoded yet.</summary>
    void GetReady(SoundPack bank)
    {
        foreach (string name in bank.Names)
            if (waves.TryGetValue(name, out var wave) && !IsLong(wave) && !kept.ContainsKey(name))
                kept.Add(name, SamplesOf(wave, bank));
    }

    static bool IsLong(Wave wave) => wave.Frames > wave.Rate * LongSeconds;

    static Samples SamplesOf(Wave wave, SoundPack bank) => new(wave.Rate, wave.Channels, wave.Frames, () => bank.Read(wave.Name));

    /// <summary>The sound of this name, or null while no bank has it.</summary>
    internal Samples? Open(string name)
    {
        if (kept.TryGetValue(name, out var samples) || (passing.TryGetValue(name, out var reference)
            && reference.TryGetTarget(out samples)))
            return samples;
        return OpenLong(name);
    }

    Samples? OpenLong(string name)
    {
        if (!waves.TryGetValue(name, out var wave) || banks.Find(bank => bank.Waves.Names.Contains(name)).Waves is not { } bank)
            return null;
        var samples = SamplesOf(wave, bank);
        passing[name] = new WeakReference<Samples>(samples);
        return samples;
    }

    public override string ToString() => Name;
}
