using System.Collections.Concurrent;
using System.Globalization;
using GwSystem.GwSecurity;
using Qov.Engine;

namespace Qov.Content;

/// <summary>Makes the sound packs from the texts in content/music and content/sounds.</summary>
public sealed class SoundBuild
{
    /// <summary>Statues speak by what kind of character they are: 50 to 59.</summary>
    const int FirstKind = 50, Kinds = 10;

    const float MusicQuality = 0.4f, EffectQuality = 0.3f;

    /// <summary>The cues that music is announced by, and the wave bank that each piece comes in.</summary>
    const string MusicList = "music/bgm.txt", OwnBank = "TUTORIAL", OwnPack = "sound_inapp";

    static readonly string[] effectFiles = ["sounds/sysresi.txt", "sounds/battle.txt"];

    static readonly string[] categories = [.. Enum.GetNames<SaveDataSystem.SoundCategory>(), GameConst.SoundCategoryNamePauseStop];

    /// <summary>They only have to be there.</summary>
    static readonly ContentFile[] authorisations = [.. new[] { ResourceConst.SoundInAppAuthFilePath, ResourceConst.SoundAuthFilePath }
        .Select(path => new ContentFile(Path.GetFileName(path), true, "", [], (_, _) => []))];

    readonly record struct Entry(Cue Cue, SoundWave Wave, string Bank);

    readonly string folder;
    readonly Problems problems;
    readonly Dictionary<string, Instrument> instruments;
    readonly Dictionary<string, SoundWave> pieces = [], effects = [];

    SoundBuild(string folder, Problems problems)
    {
        (this.folder, this.problems) = (folder, problems);
        instruments = Instrument.ReadAll(Path.Combine(folder, "sounds/instruments.txt"));
    }

    /// <summary>Reads and checks the texts, and tells which packs they make. Nothing is played yet.</summary>
    /// <param name="folder">The content folder.</param>
    public static List<ContentFile> Read(string folder, Problems problems)
    {
        if (!Directory.Exists(Path.Combine(folder, "sounds")))
            return [];
        var found = new Problems();
        List<ContentFile> files = [];
        try
        {
            files = [.. new SoundBuild(folder, found).Packs(), .. authorisations];
        }
        catch (SoundTextException slip)
        {
            found.Add(slip.Place, "sound", slip.Message);
        }
        foreach (var problem in found.All)
            problems.Add(problem.Place with { File = $"{Path.GetFileName(folder)}/{Path.GetRelativePath(folder, problem.Place.File).Replace('\\', '/')}" }, problem.Rule, problem.Text);
        return files;
    }

    /// <summary>One piece of music, or one sound by its cue's name, as OGG file.</summary>
    public static byte[]? Play(string folder, string name)
    {
        var build = new SoundBuild(folder, new Problems());
        if (File.Exists(build.FileOf(name)))
            return OggFile.Write(MusicRenderer.Render(Score.Read(build.FileOf(name), build.instruments)).Sound, mono: false, MusicQuality);
        var effects = effectFiles.SelectMany(file => EffectSheet.Read(Path.Combine(folder, file), build.instruments).Effects);
        return effects.FirstOrDefault(effect => effect.Cues.Exists(cue => cue.Name == name)) is { } found ? OggFile.Write(found.Render(), mono: false, EffectQuality) : null;
    }

    List<ContentFile> Packs()
    {
        var music = Music();
        List<Entry> resident = Effects<SoundCueSheet.sysresi>(effectFiles[0]), battle = Effects<SoundCueSheet.battle>(effectFiles[1]);
        var first = FirstSounds([.. resident, .. battle, .. music]);
        List<ContentFile> packs =
        [
            Pack(OwnPack, ("in_app_sound.acf", [], Configuration), Sheet("inapp1st", first), Bank("inapp1st", first)),
            Pack("common", ("sound_config.acf", [], Configuration), Sheet("sysresi", resident), Bank("sysresi", resident),
                Sheet("battle", battle), Bank("battle", battle), Sheet("bgm", music), Bank($"bgm_{OwnBank}", music.Where(entry => entry.Bank == OwnBank))),
        ];
        for (int i = 0; i < GameSoundUtil.BGM_AWB_CPK_LIST.Count; i++)
        {
            string bank = GameSoundUtil.BGM_AWB_NAME_LIST[i];
            packs.Add(Pack(GameSoundUtil.BGM_AWB_CPK_LIST[i], Bank(bank, music.Where(entry => $"bgm_{entry.Bank}_0" == bank))));
        }
        packs.AddRange(Statues());
        return packs;
    }

    static ContentFile Pack(string name, params (string Name, List<Entry> Entries, Func<BuildCache, byte[]> Make)[] files)
    {
        bool isOwn = name == OwnPack;
        string state = Piece.KeyOf([.. files.SelectMany(file => file.Entries.Select(entry => $"{file.Name} {entry.Wave.Key} {entry.Cue with { Waves = [], Categories = [] }} {string.Join(' ', entry.Cue.Categories)}"))]);
        var waves = files.SelectMany(file => file.Entries).Select(entry => entry.Wave).Distinct().ToList();
        return new ContentFile(isOwn ? XorCrypt.FileName(name, ResourceConst.InAppAssetBundleName) : name + ResourceConst.CpkExtensionName, isOwn, state, [.. waves.Select(wave => wave.Key)], (cache, key) =>
        {
            Bake(waves, cache);
            var pack = new MemoryStream();
            SoundPack.Write(pack, [.. files.Select(file => KeyValuePair.Create(file.Name, file.Make(cache)))],
                isOwn ? ulong.Parse(GameSoundUtil.InAppSoundKey, CultureInfo.InvariantCulture) : key, plain: file => file.EndsWith(".acf", StringComparison.Ordinal));
            return pack.ToArray();
        });
    }

    static byte[] Configuration(BuildCache cache) => new SoundConfiguration
    {
        Categories = [.. categories],
        VoiceLimits = [.. Enumerable.Repeat(1, (int)SoundVoiceLimitGroup.VLG_NUM)],
    }.Write();

    static (string, List<Entry>, Func<BuildCache, byte[]>) Sheet(string name, List<Entry> entries) => ($"{name}.acb", entries, cache => new CueSheetFile
    {
        Cues = [.. entries.Select(entry => entry.Cue with { LoopStart = entry.Wave.Loop(cache).Start, LoopEnd = entry.Wave.Loop(cache).End })],
        Waves = [.. entries.Select(entry => entry.Wave).Distinct().Select(wave => wave.Describe(cache))],
    }.Write());

    static (string, List<Entry>, Func<BuildCache, byte[]>) Bank(string name, IEnumerable<Entry> entries)
    {
        var own = entries.ToList();
        return ($"{name}.awb", own, cache =>
        {
            var bank = new MemoryStream();
            SoundPack.Write(bank, [.. own.Select(entry => entry.Wave).Distinct().Select(wave => KeyValuePair.Create(wave.Name, wave.Ogg(cache)))]);
            return bank.ToArray();
        });
    }

    /// <summary>On all processors, one sound each.</summary>
    static void Bake(IEnumerable<SoundWave> waves, BuildCache cache) =>
        Parallel.ForEach(Partitioner.Create(waves, EnumerablePartitionerOptions.NoBuffering), wave => wave.Ogg(cache));

    // What the texts say

    List<Entry> Effects<TCue>(string file) where TCue : struct, Enum
    {
        string path = Path.Combine(folder, file);
        var entries = Effects(EffectSheet.Read(path, instruments));
        foreach (var (cue, _, _) in entries)
            if (Enum.TryParse<TCue>(cue.Name, out var known) ? Convert.ToInt32(known, CultureInfo.InvariantCulture) != cue.Id : Enum.IsDefined(typeof(TCue), cue.Id))
                problems.Add(new Place(path), "sound", $"the game knows {cue.Name} and {cue.Id}, but not together");
        CheckAll<TCue>(path, entries);
        return entries;
    }

    List<Entry> Effects(EffectSheet sheet)
    {
        var entries = new List<Entry>();
        foreach (var effect in sheet.Effects)
        {
            string name = effect.Cues[0].Name;
            if (!effects.TryGetValue(name + effect.Text, out var wave)) // statues of one stone share what they do
                effects.Add(name + effect.Text, wave = new SoundWave(name, effect.Text, EffectQuality, () => new FinishedSound(effect.Render(), 0, 0)));
            var kinds = effect.Setting("kinds") > 0 ? Enumerable.Range(FirstKind, Kinds).Select(kind => kind * 100) : [0];
            foreach (var (cue, id) in effect.Cues)
                entries.AddRange(kinds.Select(kind => new Entry(new Cue
                {
                    Id = kind + id, Name = cue, Waves = [wave.Name], Categories = [.. effect.Categories], Vary = effect.Setting("vary"), Release = effect.Setting("release", 0.05f), Reach = sheet.Reach,
                }, wave, "")));
        }
        return entries;
    }

    /// <summary>A pack for each statue that the game has: what it does, and what it says.</summary>
    IEnumerable<ContentFile> Statues()
    {
        string table = Path.Combine(folder, "tables/statue_setting_table.csv"), path = Path.Combine(folder, "sounds/statues.txt");
        var missing = File.Exists(table) ? File.ReadLines(table).Where(line => line.Length > 4 && line[..4].All(char.IsAsciiDigit)).Select(line => line[..4]).ToHashSet() : [];
        foreach (var line in File.Exists(path) ? SoundLine.Read(path) : [])
        {
            string id = line.Word("its number"), voice = line.Word("the voice");
            float higher = line.Value("half tones");
            string body = line.Word("what it is made of");
            if (!instruments.ContainsKey(voice) || !instruments.ContainsKey(body))
                throw line.Error($"there is no instrument '{(instruments.ContainsKey(voice) ? body : voice)}'");
            missing.Remove(id);
            var own = new Dictionary<string, Instrument>(instruments) { ["voice"] = instruments[voice], ["body"] = instruments[body] };
            List<Entry> acts = Effects(EffectSheet.Read(Path.Combine(folder, "sounds/act.txt"), own)), lines = Effects(EffectSheet.Read(Path.Combine(folder, "sounds/voice.txt"), own, higher));
            yield return Pack(id, Sheet($"act_{id}", acts), Bank($"act_{id}", acts), Sheet($"voice_{id}", lines), Bank($"voice_{id}", lines));
        }
        foreach (string id in missing)
            problems.Add(new Place(path), "sound", $"the statue {id} has no voice yet");
    }

    List<Entry> Music()
    {
        string path = Path.Combine(folder, MusicList), bank = OwnBank;
        var entries = new List<Entry>();
        foreach (var line in SoundLine.Read(path))
        {
            if (line.Peek() == "bank")
            {
                line.Word("");
                bank = line.Word("the bank's name");
                continue;
            }
            int id = (int)line.Value("the cue's number");
            var wave = PieceOf(line.Word("the piece"), line.Place);
            entries.Add(new Entry(new Cue { Id = id, Name = $"{(SoundCueSheet.bgm)id}", Waves = [wave.Name], Categories = [$"{SaveDataSystem.SoundCategory.BGM}"], Release = 0.6f }, wave, bank));
        }
        CheckAll<SoundCueSheet.bgm>(path, entries);
        return entries;
    }

    string FileOf(string piece) => Path.Combine(folder, "music", piece + ".txt");

    SoundWave PieceOf(string name, Place place)
    {
        if (pieces.TryGetValue(name, out var piece))
            return piece;
        string file = FileOf(name);
        if (!File.Exists(file))
            throw new SoundTextException(place, $"there is no piece '{name}'");
        var score = Score.Read(file, instruments);
        return pieces[name] = new SoundWave(name, File.ReadAllText(file) + string.Concat(score.Voices.Select(voice => voice.Instrument.Text)), MusicQuality, () => MusicRenderer.Render(score));
    }

    /// <summary>What sounds before the first download: those that the game names there, from the other sheets.</summary>
    List<Entry> FirstSounds(List<Entry> all)
    {
        var first = new List<Entry>();
        foreach (var cue in Enum.GetValues<SoundCueSheet.inapp1st>())
            if (cue != SoundCueSheet.inapp1st.NOTUSE && all.Find(entry => entry.Cue.Name == $"{cue}") is { Wave: not null } entry)
                first.Add(entry);
        return first;
    }

    void CheckAll<TCue>(string path, List<Entry> entries) where TCue : struct, Enum
    {
        var known = entries.Select(entry => entry.Cue.Id).ToHashSet();
        if (known.Count < entries.Count)
            problems.Add(new Place(path), "sound", $"a number comes twice: {entries.GroupBy(entry => entry.Cue.Id).First(same => same.Count() > 1).Key}");
        foreach (var cue in Enum.GetValues<TCue>())
            if (Convert.ToInt32(cue, CultureInfo.InvariantCulture) is var id and not 0 && !known.Contains(id))
                problems.Add(new Place(path), "sound", $"{typeof(TCue).Name} has no {cue} ({id})");
    }
}
