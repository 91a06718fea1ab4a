/*
 * Reads the texts for music, effects and statues, checks them against the cues that the game
 * knows, and describes the packs to be made from them. Read leads to Packs, which collects
 * entries, each a cue with its wave, teaches their numbers to Known, and groups them into sheets
 * and banks. Reading renders no sound: a wave holds a function for that, which runs when a pack's
 * Make or one of its Parts asks for it with the build cache. Play is a separate way in, which
 * renders a single piece or effect at once.
 */
using System.Globalization;
using GwSystem.GwSecurity;
using Qov.Engine;

namespace Qov.Content;

/// <summary>Makes the sound packs from the texts in content/music and content/sounds.</summary>
public sealed class SoundBuild
{
    /// <summary>Statues speak by what kind of character they are: 50 to 59.</summary>
    const int FirstKind = 50, Kinds = 10;

    /// <summary>The cues that music is announced by, and the wave bank that each piece comes in.</summary>
    const string MusicList = "music/bgm.txt", OwnBank = "TUTORIAL", OwnPack = "sound_inapp";

    static readonly string[] effectFiles = ["sounds/sysresi.txt", "sounds/battle.txt"];

    /// <summary>
    /// Enum.GetNames goes by value, and the category for pausing follows last; the configuration
    /// lists them in this order.
    /// </summary>
    static readonly string[] categories = [.. Enum.GetNames<SaveDataSystem.SoundCategory>(), GameConst.SoundCategoryNamePauseStop];

    /// <summary>They only have to be there.</summary>
    static readonly ContentFile[] authorisations = [.. new[] { ResourceConst.SoundInAppAuthFilePath, ResourceConst.SoundAuthFilePath }
        .Select(path => new ContentFile(Path.GetFileName(path), true, "", [], (_, _) => []))];

    readonly record struct Entry(Cue Cue, SoundWave Wave, string Bank);

    /// <summary>One file in a pack, and the sounds that it speaks of.</summary>
    sealed record PackedFile(string Name, List<Entry> Entries, Func<BuildCache, byte[]> Make);

    readonly string folder;
    readonly Known known;
    readonly Problems problems;
    readonly Dictionary<string, Instrument> instruments;
    /// <summary>
    /// Pieces are found by name, effects by their first cue and text. Whoever asks twice gets the
    /// same SoundWave, which lets Distinct drop the repeats within a pack.
    /// </summary>
    readonly Dictionary<string, SoundWave> pieces = [], effects = [];

    SoundBuild(string folder, Known known, Problems problems)
    {
        this.folder = folder;
        this.known = known;
        this.problems = problems;
        instruments = Instrument.ReadAll(Path.Combine(folder, "sounds/instruments.txt"));
    }

    /// <summary>Reads and checks the texts, and tells which packs they make. Nothing is played yet.</summary>
    /// <param name="folder">The content folder.</param>
    /// <param name="known">Learns every sound and piece that there is.</param>
    public static List<ContentFile> Read(string folder, Known known, Problems problems)
    {
        if (!Directory.Exists(Path.Combine(folder, "sounds")))
            return [];
        // Problems are gathered apart first, because their places hold paths as they were opened.
        // Below they are told from the content folder on, with forward slashes, such as
        // "content/music/bgm.txt".
        var found = new Problems();
        List<ContentFile> files = [];
        try
        {
            files = [.. new SoundBuild(folder, known, found).Packs(), .. authorisations];
        }
        catch (SoundTextException slip)
        {
            // One slip ends the reading, so the list of files stays empty. Sounds that come after
            // it were not added to known, hence the excuse for both kinds.
            found.Add(slip.Place, "sound", slip.Message);
            known.Excuse("sound", "music");
        }
        foreach (var problem in found.All)
        {
            string file = Path.GetRelativePath(folder, problem.Place.File).Replace('\\', '/');
            problems.Add(problem.Place with { File = $"{Path.GetFileName(folder)}/{file}" }, problem.Rule, problem.Text);
        }
        return files;
    }

    /// <summary>One piece of music, or one sound by its cue's name.</summary>
    public static StereoSound? Play(string folder, string name)
    {
        var build = new SoundBuild(folder, new Known(), new Problems());
        // A piece goes before an effect of the same name. Only the sheets in effectFiles are
        // searched, not what statues do and say; a name that isn't found gives null.
        if (File.Exists(build.FileOf(name)))
        {
            var score = Score.Read(build.FileOf(name), build.instruments);
            return MusicRenderer.Render(score).Sound;
        }
        var effects = effectFiles.SelectMany(file => EffectSheet.Read(Path.Combine(folder, file), build.instruments).Effects);
        return effects.FirstOrDefault(effect => effect.Cues.Exists(cue => cue.Name == name))?.Render();
    }

    List<ContentFile> Packs()
    {
        var music = Music();
        var resident = Effects<SoundCueSheet.sysresi>(effectFiles[0]);
        var battle = Effects<SoundCueSheet.battle>(effectFiles[1]);
        Learn(SOUND_PLAY_TYPE.ResidentSE, resident);
        Learn(SOUND_PLAY_TYPE.BattleResidentSE, battle);
        music.ForEach(piece => known.Add("music", $"{piece.Cue.Id}"));
        var first = FirstSounds([.. resident, .. battle, .. music]);
        // The bgm sheet names every piece, but beside it lies only the bank with the pieces of
        // OwnBank. The others go into packs of their own below.
        List<ContentFile> packs =
        [
            Pack(OwnPack, new("in_app_sound.acf", [], Configuration), Sheet("inapp1st", first), Bank("inapp1st", first)),
            Pack("common", new("sound_config.acf", [], Configuration),
                Sheet("sysresi", resident), Bank("sysresi", resident),
                Sheet("battle", battle), Bank("battle", battle),
                Sheet("bgm", music), Bank($"bgm_{OwnBank}", music.Where(entry => entry.Bank == OwnBank))),
        ];
        // Both lists are read with one index, so they must run in the same order. A piece listed
        // under "bank X" goes into the bank "bgm_X_0".
        for (int i = 0; i < GameSoundUtil.BGM_AWB_CPK_LIST.Count; i++)
        {
            string bank = GameSoundUtil.BGM_AWB_NAME_LIST[i];
            packs.Add(Pack(GameSoundUtil.BGM_AWB_CPK_LIST[i], Bank(bank, music.Where(entry => $"bgm_{entry.Bank}_0" == bank))));
        }
        packs.AddRange(Statues());
        return packs;
    }

    /// <summary>Keys of clips name a sound by its kind and number.</summary>
    void Learn(SOUND_PLAY_TYPE kind, List<Entry> sounds) => sounds.ForEach(sound => known.Add("sound", $"{kind} {sound.Cue.Id}"));

    static ContentFile Pack(string name, params PackedFile[] files)
    {
        bool isOwn = name == OwnPack;
        string fileName = isOwn ? XorCrypt.FileName(name, ResourceConst.InAppAssetBundleName) : name + ResourceConst.CpkExtensionName;
        // These are the waves that must be finished before the pack can be written. A bank brings
        // in its own, a sheet only if one of its waves has no measure. So the bgm sheet, whose
        // pieces are measured from the score, doesn't make the common pack wait for all the music.
        var waves = files.Where(static file => file.Name.EndsWith(".awb", StringComparison.Ordinal) || file.Entries.Exists(static entry =>
            entry.Wave.Measured is null)).SelectMany(file => file.Entries).Select(entry => entry.Wave).Distinct().ToList();
        // The key is made from the entries of all files, also of those whose waves aren't awaited,
        // so a changed piece renews the sheet that names it, too.
        return new ContentFile(fileName, isOwn, Piece.KeyOf([.. files.SelectMany(StateOf)]), [.. waves.Select(wave => wave.Key)], Make)
        {
            Parts = [.. waves.Select(static wave => new ContentFile.Part(cache => wave.Ogg(cache), IsLarge: wave.Measured is not null))
                .OrderByDescending(static part => part.IsLarge)], // they take longest
        };

        byte[] Make(BuildCache cache, ulong key)
        {
            // Baking comes first because it runs side by side; the files then ask the cache for
            // the same waves one after another.
            Bake(waves, cache);
            if (isOwn)
                key = ulong.Parse(GameSoundUtil.InAppSoundKey, CultureInfo.InvariantCulture);
            var pack = new MemoryStream();
            SoundPack.Write(pack, [.. files.Select(file => KeyValuePair.Create(file.Name, file.Make(cache)))], key,
                plain: file => file.EndsWith(".acf", StringComparison.Ordinal));
            return pack.ToArray();
        }
    }

    /// <summary>A line for each sound, which differs as soon as anything about it does.</summary>
    static IEnumerable<string> StateOf(PackedFile file) => file.Entries.Select(entry =>
    {
        // A record prints a list as the name of its type, which would hide a change inside. The
        // lists are emptied here, and the wave's key and the joined categories stand in the line
        // instead.
        var numbers = entry.Cue with { Waves = [], Categories = [] };
        return $"{file.Name} {entry.Wave.Key} {numbers} {string.Join(' ', entry.Cue.Categories)}";
    });

    static byte[] Configuration(BuildCache cache) => new SoundConfiguration
    {
        Categories = [.. categories],
        VoiceLimits = [.. Enumerable.Repeat(1, (int)SoundVoiceLimitGroup.VLG_NUM)],
    }.Write();

    static PackedFile Sheet(string name, List<Entry> entries) => new($"{name}.acb", entries, cache => new CueSheetFile
    {
        Cues = [.. entries.Select(entry =>
        {
            // The loop is asked for only while the sheet is made, since it belongs to the finished
            // or measured sound. The cue in the entry doesn't hold it yet.
            var loop = entry.Wave.Loop(cache);
            return entry.Cue with { LoopStart = loop.Start, LoopEnd = loop.End };
        })],
        Waves = [.. entries.Select(entry => entry.Wave).Distinct().Select(wave => wave.Describe(cache))],
    }.Write());

    static PackedFile Bank(string name, IEnumerable<Entry> entries)
    {
        // The entries may come as a filter that hasn't run yet, and both StateOf and Make go
        // through them, so they are fixed in a list.
        var own = entries.ToList();
        return new PackedFile($"{name}.awb", own, Make);

        byte[] Make(BuildCache cache)
        {
            var waves = own.Select(entry => entry.Wave).Distinct();
            var bank = new MemoryStream();
            SoundPack.Write(bank, [.. waves.Select(wave => KeyValuePair.Create(wave.Name, wave.Ogg(cache)))]);
            return bank.ToArray();
        }
    }

    /// <summary>On all processors, one sound each.</summary>
    static void Bake(IEnumerable<SoundWave> waves, BuildCache cache) =>
        SideBySide.Run(waves.Select(wave => (Action)(() => wave.Ogg(cache))));

    // What the texts say

    List<Entry> Effects<TCue>(string file) where TCue : struct, Enum
    {
        string path = Path.Combine(folder, file);
        var entries = Effects(EffectSheet.Read(path, instruments));
        foreach (var (cue, _, _) in entries)
            if (!IsKnownTogether(cue))
                problems.Add(new Place(path), "sound", $"the game knows {cue.Name} and {cue.Id}, but not together");
        CheckAll<TCue>(path, entries);
        return entries;

        // A name that the game knows needs its own number, and a new name needs a number that the
        // game doesn't use. If the game has A = 12, then A with 13 and B with 12 are reported,
        // while B with an unused 500 passes.
        static bool IsKnownTogether(Cue cue)
        {
            if (Enum.TryParse<TCue>(cue.Name, out var known))
                return Convert.ToInt32(known, CultureInfo.InvariantCulture) == cue.Id;
            return !Enum.IsDefined(typeof(TCue), cue.Id); // its number is free, too
        }
    }

    List<Entry> Effects(EffectSheet sheet)
    {
        var entries = new List<Entry>();
        foreach (var effect in sheet.Effects)
        {
            string first = effect.Cues[0].Name, key = first + effect.Text;
            if (!effects.TryGetValue(key, out var wave)) // statues of one stone share what they do
            {
                wave = new SoundWave(first, effect.Text, () => new FinishedSound(effect.Render(), 0, 0));
                effects.Add(key, wave);
            }
            // With "kinds" a cue is entered ten times, once for each kind: number 7 becomes 5007,
            // 5107 and so on up to 5907, all with one name and one wave. Otherwise the single 0
            // leaves the number as it is.
            var kinds = effect.Setting("kinds") > 0 ? Enumerable.Range(FirstKind, Kinds).Select(kind => kind * 100) : [0];
            foreach (var (name, id) in effect.Cues)
                entries.AddRange(kinds.Select(kind => new Entry(CueOf(effect, name, kind + id, wave), wave, "")));
        }
        return entries;

        Cue CueOf(Effect effect, string name, int id, SoundWave wave) => new()
        {
            Id = id,
            Name = name,
            Waves = [wave.Name],
            Categories = [.. effect.Categories],
            Vary = effect.Setting("vary"),
            Release = effect.Setting("release", 0.05f),
            Reach = sheet.Reach,
        };
    }

    /// <summary>A pack for each statue that the game has: what it does, and what it says.</summary>
    IEnumerable<ContentFile> Statues()
    {
        string path = Path.Combine(folder, "sounds/statues.txt");
        // Every statue in the table counts as missing until a line names it, so without
        // statues.txt all of them are reported. As this method yields, its checks run only while
        // Packs adds the results to its list, which is still inside Read's try.
        HashSet<string> missing = NumbersIn("tables/statue_setting_table.csv"), foes = NumbersIn("server/foes.csv");
        foreach (var line in File.Exists(path) ? SoundLine.Read(path) : [])
        {
            string id = line.Word("its number"), voice = line.Word("the voice");
            float higher = line.Value("half tones");
            string body = line.Word("what it is made of");
            string crumbs = line.Word("what falls off it");
            if (Array.Find([voice, body, crumbs], word => !instruments.ContainsKey(word)) is { } unknown)
                throw line.Error($"there is no instrument '{unknown}'");
            missing.Remove(id);
            // All statues share the texts act.txt and voice.txt, which play on "voice", "body" and
            // "crumbs". This copy lets the three names mean other instruments for each statue and
            // leaves the common dictionary as it was.
            var own = new Dictionary<string, Instrument>(instruments)
            {
                ["voice"] = instruments[voice],
                ["body"] = instruments[body],
                ["crumbs"] = instruments[crumbs],
            };
            var acts = Effects(EffectSheet.Read(Path.Combine(folder, "sounds/act.txt"), own));
            var spoken = EffectSheet.Read(Path.Combine(folder, "sounds/voice.txt"), own, higher);
            if (foes.Contains(id))
                spoken.Effects.RemoveAll(static line => line.Setting("kinds") > 0); // nobody has them at home, or unpacks them
            var lines = Effects(spoken);
            Learn(SOUND_PLAY_TYPE.ActionSE, acts);
            Learn(SOUND_PLAY_TYPE.Voice, lines);
            yield return Pack(id, Sheet($"act_{id}", acts), Bank($"act_{id}", acts), Sheet($"voice_{id}", lines),
                Bank($"voice_{id}", lines));
        }
        foreach (string id in missing)
            problems.Add(new Place(path), "sound", $"the statue {id} has no voice yet");
    }

    /// <summary>The first four digits of each row.</summary>
    HashSet<string> NumbersIn(string file)
    {
        string table = Path.Combine(folder, file);
        if (!File.Exists(table))
            return [];
        // "1001,x" gives "1001", while a heading without digits and a line of only four characters
        // are passed over. Several rows of one number count once.
        return [.. File.ReadLines(table).Where(line => line.Length > 4 && line[..4].All(char.IsAsciiDigit)).Select(line => line[..4])];
    }

    List<Entry> Music()
    {
        string path = Path.Combine(folder, MusicList), bank = OwnBank;
        var entries = new List<Entry>();
        foreach (var line in SoundLine.Read(path))
        {
            // A "bank" line holds for all lines after it until the next one; those before the
            // first belong to OwnBank.
            if (line.Peek() == "bank")
            {
                line.Word("");
                bank = line.Word("the bank's name");
                continue;
            }
            int id = (int)line.Value("the cue's number");
            var wave = PieceOf(line.Word("the piece"), line.Place);
            var cue = new Cue
            {
                Id = id,
                Name = $"{(SoundCueSheet.bgm)id}",
                Waves = [wave.Name],
                Categories = [$"{SaveDataSystem.SoundCategory.BGM}"],
                Release = 0.6f,
            };
            entries.Add(new Entry(cue, wave, bank));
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
        // The text of the instruments is added, so that the wave also differs when an instrument
        // it plays on changes, not only when the score does. The score is measured now but
        // rendered later.
        string text = File.ReadAllText(file) + string.Concat(score.Voices.Select(voice => voice.Instrument.Text));
        return pieces[name] = new SoundWave(name, text, () => MusicRenderer.Render(score)) { Measured = MusicRenderer.Measure(score) };
    }

    /// <summary>What sounds before the first download: those that the game names there, from the other sheets.</summary>
    List<Entry> FirstSounds(List<Entry> all)
    {
        var first = new List<Entry>();
        // The order is that of the enum, and a cue is matched by name but keeps the number from
        // its own sheet. Entry is a struct, so Find gives a default one when nothing fits, which
        // the test for a Wave sorts out; such a cue is left out without a report.
        foreach (var cue in Enum.GetValues<SoundCueSheet.inapp1st>())
            if (cue != SoundCueSheet.inapp1st.NOTUSE && all.Find(entry => entry.Cue.Name == $"{cue}") is { Wave: not null } entry)
                first.Add(entry);
        return first;
    }

    void CheckAll<TCue>(string path, List<Entry> entries) where TCue : struct, Enum
    {
        // The check goes both ways: numbers used twice, and cues of the game that no entry has. A
        // cue with the value 0 isn't asked for.
        var known = entries.Select(entry => entry.Cue.Id).ToHashSet();
        foreach (var same in entries.GroupBy(entry => entry.Cue.Id).Where(same => same.Count() > 1))
            problems.Add(new Place(path), "sound", $"a number comes twice: {same.Key}");
        foreach (var cue in Enum.GetValues<TCue>())
            if (Convert.ToInt32(cue, CultureInfo.InvariantCulture) is var id and not 0 && !known.Contains(id))
                problems.Add(new Place(path), "sound", $"{typeof(TCue).Name} has no {cue} ({id})");
    }
}
