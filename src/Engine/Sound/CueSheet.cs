namespace Qov.Engine;

/// <summary>Cues by number, and the wave banks that hold their sounds. Cues whose bank isn't attached stay silent.</summary>
public sealed class CueSheet
{
    /// <summary>Longer sounds are decoded each time that they are played; the others are kept.</summary>
    const int LongSeconds = 12;

    readonly Dictionary<int, Cue> cues = [];
    readonly Dictionary<string, Wave> waves = [];
    readonly Dictionary<string, Samples> kept = [];
    readonly Dictionary<string, LongSound> passing = [];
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

    /// <summary>Its samples go once nobody plays it any more. Some more wait, empty, so that a fight takes no memory for them.</summary>
    sealed class LongSound(Wave wave, SoundPack bank)
    {
        const int Ahead = 2;

        readonly WeakReference<Samples> last = new(null!);
        readonly Stack<Samples> next = new(Ahead);

        public void GetReady()
        {
            while (next.Count < Ahead)
                next.Push(SamplesOf(wave, bank));
        }

        public Samples Open()
        {
            if (last.TryGetTarget(out var samples))
                return samples;
            samples = next.TryPop(out var waiting) ? waiting : SamplesOf(wave, bank);
            last.SetTarget(samples);
            return samples;
        }
    }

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
        {
            if (!waves.TryGetValue(name, out var wave))
                continue;
            if (IsLong(wave))
                passing.TryAdd(name, new LongSound(wave, bank));
            else if (!kept.ContainsKey(name))
                kept.Add(name, SamplesOf(wave, bank));
        }
    }

    /// <summary>Before a fight: other music begins without memory.</summary>
    internal void GetReady()
    {
        foreach (var sound in passing.Values)
            sound.GetReady();
    }

    static bool IsLong(Wave wave) => wave.Frames > wave.Rate * LongSeconds;

    static Samples SamplesOf(Wave wave, SoundPack bank) => new(wave.Rate, wave.Channels, wave.Frames, () => bank.Read(wave.Name));

    /// <summary>The sound of this name, or null while no bank has it.</summary>
    internal Samples? Open(string name) => kept.TryGetValue(name, out var samples) ? samples : passing.GetValueOrDefault(name)?.Open();

    public override string ToString() => Name;
}
