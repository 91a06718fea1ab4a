/*
 * Builds content in a temporary folder and checks that the result can be read as the client reads
 * it, that slips are told at their place, and that a build recovers from lost, damaged or
 * half-made files. The tests write a small sample, a large one or a copy of the real content, run
 * ContentBuild on it and look at its problems, its files or the news it gives on the way. Some act
 * from within the News callback, because the build waits until that returns. Two tests let
 * LiveContent follow saved files instead of building again.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using System.Security.Cryptography;
using GwSystem.GwIO;
using GwSystem.GwSecurity;
using GwSystem.GwText;
using GwSystem.GwTool;
using Qov.Content;

namespace Qov.Tests.Content;

public sealed class BuildTests : EngineTest
{
    /// <summary>
    /// xUnit makes a new object for each test, so no test sees the folder of another. Sources and
    /// output lie below it, and so do the caches that some tests name, which lets Dispose remove
    /// everything at once.
    /// </summary>
    readonly string folder = Directory.CreateTempSubdirectory("qov-content-").FullName;

    /// <summary>
    /// Made anew at each use, with the same paths. Cache is not set here, so a test that damages
    /// the cache or needs an empty one has to name its own with a with expression.
    /// </summary>
    ContentOptions Options => new() { Source = Path.Combine(folder, "content"), Output = Path.Combine(folder, "built") };

    public override void Dispose()
    {
        Directory.Delete(folder, true);
        base.Dispose();
    }

    /// <summary>
    /// Takes a path relative to the source folder, makes the folders that are missing and replaces
    /// a file that is there already. The tests rely on that when they save a second version.
    /// </summary>
    void Write(string file, string text)
    {
        string path = Path.Combine(Options.Source, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, text);
    }

    void WriteSample()
    {
        // The third part of the text.jp rule renames: texts/all.txt is later loaded as text/all.
        // An archive without any pattern, like empty, is built and served as well.
        Write("archives.txt", "inappbundle : animators/**\ntext.jp : texts/** > text/{name}\nui_common : pictures/**\nempty :");
        Write("animators/all.xml", "<Animators><Animator name=\"Door\"><State name=\"Shut\"/><State name=\"Open\" time=\"1\" x=\"0 50\"/></Animator></Animators>");
        Write("pictures/ui/box.svg", "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"20\" height=\"10\" data-border=\"4\"><rect width=\"20\" height=\"10\"/></svg>");
        // The indented line belongs to Hello, whose text is then two lines long with the indent
        // taken away.
        Write("texts/all.txt", "# Remark\nHello = Good evening\n  and welcome\nBye = Farewell");
        Write("scenes/Hall.xml", "<Scene layer=\"dialog\"><Image name=\"door\" sprite=\"ui/box\" size=\"100 80\" animator=\"Door\"/></Scene>");
    }

    void CopyAll()
    {
        // Reads the folder that fresh options point to, the real content, so that tests can change
        // a copy. File.Copy refuses to overwrite, so this has to run before anything of the same
        // name is written.
        foreach (string file in Directory.GetFiles(new ContentOptions().Source, "*", SearchOption.AllDirectories))
        {
            string copy = Path.Combine(Options.Source, Path.GetRelativePath(new ContentOptions().Source, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    /// <summary>What a tired hand writes: each slip is told where it stands, and leads to no other complaint.</summary>
    [Fact]
    public void SlipsAreToldWhereTheyWereMade()
    {
        (string File, string Written, string Slip, string Told)[] slips =
        [
            ("actions/4080_turn.xml", "name=\"SKILL_03\"", "name=\"SKILL_07\"", "did you mean '4080 SKILL_0"),
            ("effects/skills.xml", "light/seal", "light/seel", "did you mean 'light/seal'?"),
            ("figures/foes.xml", "<Ball on=\"SPINE2\"", "<Ball on=\"SPIN2\"", "did you mean 'SPINE2'?"),
            ("maps/map_court.xml", "color=\"#C8CCD8\"", "color=\"#C8CCD\"", "'#C8CCD' is no colour"),
            ("maps/map_court.xml", "<Pillar", "<Piller", "did you mean 'Pillar'?"),
            ("music/fencing.txt", "ground   cello", "ground   celo", "'celo'"),
            ("scripts/night_1/lines_jp.txt", "{5}", "{55}", "there is no clip 'TALK_55'"),
            ("scripts/night_2/story.lua", "say(", "sey(", "'sey'"),
            ("server/banners.csv", "banner_quest", "banner_qest", "did you mean 'banners/banner_quest_large'?"),
            ("server/clans.csv", "ce_0003", "ce_0303", "did you mean 'ce_000"),
            ("server/raids.csv", "map_roof", "map_rof", "did you mean 'map_roof_base'?"),
            ("server/start.csv", "MIND_0001", "MND_0001", "did you mean 'MIND_0001'?"),
            ("server/trophies.csv", "STAGE_01_01_05", "STAGE_01_01_5", "did you mean 'STAGE_01_01_0"),
            ("tables/dtbattle_skill_data_table.csv", ",ray,", ",rey,", "there is no class of skills 'rey'; did you mean 'ray'?"),
            ("tables/state_abnormality_table.csv", "@tl_buff_up", "@tl_buf_up", "did you mean 'tl_buff_up'?"),
            ("tables/statue_setting_table.csv", "Battle_Comment_4000", "Battle_Coment_4000", "did you mean 'Battle_Comment_4000'?"),
            ("tables/statue_setting_table.csv", "CameraStanding", "CameraStandin", "did you mean 'MyPage/CameraStanding'?"),
            ("tables/tutorial_flag_table.csv", "hint_member", "hint_membr", "did you mean 'hint_member'?"),
            ("texts/jp/stages.txt", "{starParam}", "{starParm}", "nothing fills in '{starParm}'; did you mean '{starParam}'?"),
        ];
        // The changes go into the copy. As the problems are counted at the end, this test also
        // needs the real content to be without problems.
        CopyAll();
        var told = new List<string>();
        foreach (var (file, written, slip, _) in slips)
        {
            string path = Path.Combine(Options.Source, file), text = File.ReadAllText(path);
            // Finds the first occurrence, and that one alone is changed. If the content no longer
            // has the words, the result is -1 and Remove throws, so a row that has become outdated
            // can't pass unnoticed.
            int at = text.IndexOf(written, StringComparison.Ordinal);
            File.WriteAllText(path, text.Remove(at, written.Length).Insert(at, slip));
            // The line is the number of line breaks before the slip plus one: with 41 before it,
            // the beginning is "(42,". The column stays open. A second slip in the same file keeps
            // its line right, because no replacement adds or takes away a line.
            told.Add($"content/{file}({text.AsSpan(0, at).Count('\n') + 1},");
        }
        var problems = ContentBuild.Run(Options with { CheckOnly = true }).Problems.Select(static problem => problem.ToString()).ToList();
        Assert.All(slips.Zip(told), slip => Assert.Contains(problems, problem =>
            problem.StartsWith(slip.Second, StringComparison.Ordinal) && problem.Contains(slip.First.Told)));
        // Together with the check above this allows no further problem: a slip that caused two
        // would make the count too high.
        Assert.Equal(slips.Length, problems.Count);
    }

    /// <summary>All of it: a line that is missing, or there twice, would be told.</summary>
    [Fact]
    public void A_new_skill_works_at_once()
    {
        CopyAll();
        Assert.NotNull(NewSkill.Write(Options.Source, 4000, "MOON_FALL", out _));
        // The same name for the same statue is refused, which shows as null and a reason. For
        // another statue, two lines below, it is accepted.
        Assert.Null(NewSkill.Write(Options.Source, 4000, "MOON_FALL", out string problem));
        Assert.Contains("already", problem);
        Assert.NotNull(NewSkill.Write(Options.Source, 4080, "MOON_FALL", out _)); // an enemy has borrowed his pattern
        Assert.Empty(ContentBuild.Run(Options with { CheckOnly = true }).Problems);
        // The refused call must have left nothing behind, so the table has exactly one row for the
        // new skill.
        string table = Path.Combine(Options.Source, "tables", "skill_data_table.csv");
        Assert.Single(File.ReadLines(table), static line => line.Contains("_4000_04"));
    }

    /// <summary>As the client does it: by the list, deciphered, its sum compared.</summary>
    Dictionary<string, Archive> OpenServed()
    {
        // The keys are read from what the build has left, so a build must have run. The kind
        // AssetBundleVersionInfo must be registered too, or the list can't be loaded.
        var keys = ContentKeys.Load(Options);
        var cipher = new Cryptgraphy(keys.assetkey, keys.assetvector);
        // The list is itself a sealed archive under a name made from the key. It is the one file
        // whose name has to be worked out here; the names of the others come from its entries.
        var list = (AssetBundleVersionInfo)Open("versionfile", XorCrypt.FileName("versionfile.bytes", keys.assetkey))
            .Load(ResourceConst.VersionAssetFilePath.ToLowerInvariant())!;
        return list.VersionData.ToDictionary(entry => entry.path, entry =>
        {
            // Size and sum are compared with the bytes as they lie on the disk, still sealed. Open
            // reads the file again and deciphers it.
            byte[] file = File.ReadAllBytes(Path.Combine(Options.Served, entry.FileName));
            Assert.Equal((entry.size, entry.md5Sum), (file.Length,
                Convert.ToHexStringLower(MD5.HashData(file))));
            return Open(entry.path, entry.FileName);
        });

        Archive Open(string name, string file) => Archive.Open(cipher.Unseal(File.ReadAllBytes(Path.Combine(Options.Served, file)))!, name);
    }

    [Fact]
    public void TheClientReadsWhatWasBuilt()
    {
        WriteSample();
        DataAsset.Register<AssetBundleVersionInfo>();
        AssetKinds.Register(TextData.AssetKind, static (_, bytes) => TextData.Read(bytes));
        Assert.Empty(ContentBuild.Run(Options).Problems);

        var served = OpenServed();
        // Asks for at least these three, so further archives do no harm.
        Assert.Superset(new HashSet<string> { "empty.bytes", "text.jp.bytes", "ui_common.bytes" }, served.Keys.ToHashSet());
        Assert.Equal("Good evening\nand welcome", ((TextData)served["text.jp.bytes"].Load("text/all")!).GetText("Hello"));
        // Both archives are needed: the picture of the door is in ui_common and its animator in
        // inappbundle. The latter is opened directly from its path, without the cipher that the
        // served files need.
        Scenes.Sources.Add(served["ui_common.bytes"]);
        Scenes.Sources.Add(Archive.Open(Path.Combine(Options.App, "inappbundle")));
        Scenes.Load("Hall");
        Game.Step();
        var door = Scenes.FindObject("door")!;
        Assert.Equal(250, door.Get<Canvas>()!.Order);
        // The border of 4 in the drawing comes back as 8, while its width of 20 stays 20.
        Assert.Equal((new Border(8), 20f), (door.Get<Image>()!.Sprite!.Border, door.Get<Image>()!.Sprite!.Size.X));
        door.Get<Animator>()!.SetTrigger("Open");
        // The condition never holds, so the game runs up to the limit of 2. The state Open takes 1
        // and moves x from 0 to 50, so by then the door rests at 50.
        Game.StepUntil(() => false, 2);
        Assert.Equal(50, door.Area!.Shift.X);
    }

    /// <summary>
    /// What a power cut leaves: names with nothing in them, here and in the cache that all checkouts share. Or nobody can read them any
    /// more.
    /// </summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void LostFilesAreMadeAgain(bool areEmpty, bool beginsAnew)
    {
        WriteSample();
        // The cache gets damaged below, so it must not be the one that other checkouts share.
        var options = Options with { Cache = Path.Combine(folder, "cache") };
        Assert.Empty(ContentBuild.Run(options).Problems);
        // Keeps the streams open with FileShare.None, so that the next build can't open these
        // files. A local list also keeps them from being collected too early.
        List<FileStream> shut = [];
        foreach (string place in (string[])[options.Cache, options.Output])
            foreach (string file in Directory.GetFiles(place, "*", SearchOption.AllDirectories))
                if (areEmpty)
                    File.WriteAllText(file, "");
                else if (Path.GetFileName(file) is not ("lock" or "scenes.xsd")) // nobody reads those
                    shut.Add(new(file, FileMode.Open, FileAccess.Read, FileShare.None));
        // With the output gone, the build has just the emptied cache to fall back on, and must not
        // take it for good.
        if (beginsAnew)
            Directory.Delete(options.Output, recursive: true);

        Assert.Empty(ContentBuild.Run(options).Problems);
        // Let go after the second build, which had to manage without these files, but before the
        // output is read and the folder deleted.
        shut.ForEach(static file => file.Dispose());
        DataAsset.Register<AssetBundleVersionInfo>();
        AssetKinds.Register(TextData.AssetKind, static (_, bytes) => TextData.Read(bytes));
        // Compares sizes and sums on the way, so it also shows that the list fits the files that
        // were made again.
        var served = OpenServed();
        Assert.Equal("Farewell", ((TextData)served["text.jp.bytes"].Load("text/all")!).GetText("Bye"));
        Assert.NotNull(served["ui_common.bytes"].Load("pictures/ui/box.png"));
    }

    /// <summary>The first start shows the title while the downloads are still being made, and their version is known by then.</summary>
    [Fact]
    public void WhatTheTitleNeedsIsThereFirst()
    {
        WriteMuch();
        // Both start as the opposite of what is expected. If the awaited news never came, the test
        // would fail rather than pass by accident.
        bool hasOwn = false, hasDownloads = true;
        var version = "";
        ContentBuild.Run(Options with
        {
            News = line =>
            {
                // Waits for the news in which the count of finished title files has reached the
                // whole, such as 3 of 3; lines of another shape or with a lower count are passed
                // over.
                if (line.Split(' ') is not [BuildNews.Title, var done, var all] || done != all)
                    return;
                var keys = ContentKeys.Load(Options);
                hasOwn = File.Exists(Path.Combine(Options.App, "inappbundle"));
                // The last of the 200 large archives stands for the downloads. If it were there
                // already, the title would have had to wait for them.
                hasDownloads = File.Exists(Path.Combine(Options.Served, XorCrypt.FileName("many_199.bytes", keys.assetkey)));
                version = keys.dataVersion;
            },
        });
        Assert.Equal((true, false), (hasOwn, hasDownloads));
        Assert.NotEqual("", version);
        // The version that was known early must still hold when the build has ended.
        Assert.Equal(version, ContentKeys.Load(Options).dataVersion);
    }

    /// <summary>A first start shows it while the rest is still being read.</summary>
    [Fact]
    public void TheLogoHasEveryPictureThatItNames()
    {
        WriteSample();
        // Both pictures in pictures/game go to inappbundle by the same rule, so the rule can't be
        // why one is in the opening file and the other is not.
        Write("archives.txt", "inappbundle : animators/** pictures/game/**\ntext.jp : texts/**\nui_common : pictures/**");
        foreach (string picture in (string[])["lamp", "title"])
            Write($"pictures/game/{picture}.svg",
                "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"9\" height=\"9\"><circle r=\"4\"/></svg>");
        // The scene names the template and not the picture, so the lamp is found only by a build
        // that follows the template.
        Write("kit/all.xml", "<Kit><Template name=\"Lamp\"><Image sprite=\"game/lamp\"/></Template></Kit>");
        Write("scenes/HeadsUpUI.xml", "<Scene><Lamp/></Scene>");
        Write("scenes/TitleUI.xml", "<Scene><Image sprite=\"game/title\"/></Scene>");
        Archive? logo = null;
        ContentBuild.Run(Options with
        {
            IsAwaited = true,
            News = line =>
            {
                // Read within the callback, that is, at the moment when the news says that the
                // file is there. It is opened from bytes, so no file stays open while the build
                // goes on.
                if (line == BuildNews.Opening)
                    logo = Archive.Open(File.ReadAllBytes(Path.Combine(Options.App, ApplicationArchive.OpeningFile)));
            },
        });
        Assert.NotNull(logo!.FindScene("HeadsUpUI"));
        Assert.NotNull(logo.FindAsset(typeof(Sprite), "game/lamp"));
        // The title picture belongs to another scene, so it must not be in the file that is wanted
        // first.
        Assert.Null(logo.FindAsset(typeof(Sprite), "game/title"));
    }

    /// <summary>Everywhere at once: in the cache, in what comes with the application and in what is downloaded.</summary>
    [Fact]
    public void OneChangedByteInEachFileIsMended()
    {
        WriteSample();
        var options = Options with { Cache = Path.Combine(folder, "cache") };
        Assert.Empty(ContentBuild.Run(options).Problems);
        var sound = FilesOf(options);
        foreach (string file in ((string[])[options.Cache, options.App, options.Served]).SelectMany(Directory.GetFiles))
            if (File.ReadAllBytes(file) is { Length: > 0 } bytes)
            {
                // Flips the lowest bit of the byte in the middle, the fifth of nine for example.
                // Name and length stay as they were, so the damage shows in the content alone.
                // Empty files have no byte to change and are left out.
                bytes[bytes.Length / 2] ^= 1;
                File.WriteAllBytes(file, bytes);
            }
        // Makes sure that the damage reached the files that are compared, or the last check would
        // prove nothing.
        Assert.NotEqual(sound, FilesOf(options));
        Assert.Empty(ContentBuild.Run(options).Problems);
        Assert.Equal(sound, FilesOf(options));
    }

    /// <summary>So many pictures that nobody has made them all at once.</summary>
    void WriteMuch()
    {
        WriteSample();
        // Each circle has another radius, so the pictures differ and each has to be drawn.
        for (int i = 0; i < 200; i++)
            Write($"pictures/{i}.svg", $"<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"900\" height=\"900\"><circle r=\"{i}\"/></svg>");
        string own = File.ReadAllText(Path.Combine(Options.Source, "archives.txt"));
        Write("archives.txt", string.Concat(Enumerable.Range(0, 200).Select(static i => $"many_{i} : pictures/{i}.png\n")) + own);
    }

    /// <summary>
    /// A program is killed while it makes the content. The next one goes on where that stopped, in the order in which somebody asks, and
    /// comes to the same bytes as one that makes all in a row.
    /// </summary>
    [Fact]
    public void WhatWasKilledIsGoneOnWith()
    {
        WriteMuch();
        // The program lies beside its assembly, with .exe on Windows and without an extension
        // elsewhere; ChangeExtension takes the ending off when it gets null.
        string program = Path.ChangeExtension(typeof(ContentBuild).Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null);
        // A process of its own, as a thread can't be killed halfway. It gets a separate data
        // folder, so that it leaves nothing in the user's own.
        using (var killed = Process.Start(new ProcessStartInfo(program, ["build", "--from", Options.Source, "--to", Options.Output])
        {
            RedirectStandardOutput = true, Environment = { ["XDG_DATA_HOME"] = Path.Combine(folder, "killed") },
        })!)
        {
            string news = Path.Combine(Options.Output, "news.txt");
            // The dot after many_3 matters: without it many_30 would do as well. If the news
            // doesn't come within a minute, the test fails here.
            Assert.True(SpinWait.SpinUntil(() => File.Exists(news) && File.ReadAllText(news).Contains("many_3."), 60_000));
            killed.Kill();
            // Kill returns before the process is gone, and until then its files could still
            // change.
            killed.WaitForExit();
        }
        var done = FilesOf(Options);
        // At least four files were done, but not all: 200 large archives, three from the sample
        // and the list would be more than 200.
        Assert.InRange(done.Count(static file => file.Key.StartsWith("served", StringComparison.Ordinal)), 4, 200);

        string key = ContentKeys.Load(Options).assetkey, last = XorCrypt.FileName("many_199.bytes", key);
        var told = new ConcurrentQueue<string>();
        // The new cache is empty, so what needn't be made again must come from the output. The
        // wish asks for the last archive first, to upset the order. The news goes into a queue
        // that bears calls from several threads.
        var next = Options with { Cache = Path.Combine(folder, "cache"), Wishes = new([last]), News = told.Enqueue };
        Assert.Empty(ContentBuild.Run(next).Problems);
        // This archive was finished before the kill, so the second build must keep it.
        Assert.DoesNotContain(told, line => line.StartsWith(BuildNews.Finished) && line.EndsWith(" many_3.bytes"));

        var whole = Options with { Output = Path.Combine(folder, "whole"), Cache = Path.Combine(folder, "other cache") };
        Directory.CreateDirectory(whole.Output);
        // Names and sealed bytes depend on the keys. With keys of its own this build would differ
        // in all its files, even if the content were the same.
        File.Copy(Path.Combine(Options.Output, "keys.json"), Path.Combine(whole.Output, "keys.json"));
        Assert.Empty(ContentBuild.Run(whole).Problems);
        // FilesOf gives paths relative to each output, so the two folders can be compared.
        Assert.Equal(FilesOf(whole), FilesOf(Options));
    }

    /// <summary>The second start gets the file that it needs while the first one is still at work.</summary>
    [Fact]
    public async Task TwoStartsAtOnceWaitForSingleFilesOnly()
    {
        WriteSample();
        // The two builds take turns by these events. The first one halts after its list until the
        // second gives any news, and halts again at ui_common until the second has its wish.
        using var isAsked = new ManualResetEventSlim();
        using var isThere = new ManualResetEventSlim();
        bool cameMeanwhile = false;
        var first = Task.Run(() => ContentBuild.Run(Options with
        {
            News = line =>
            {
                if (line.StartsWith(BuildNews.List))
                    isAsked.Wait(10_000);
                // Wait returns false after ten seconds, so if the second build had to wait for the
                // end of the first, this stays false and the test fails.
                if (line.EndsWith(" ui_common.bytes"))
                    cameMeanwhile = isThere.Wait(10_000);
            },
        }));
        string news = Path.Combine(Options.Output, "news.txt");
        // The keys and the name of the wish can be read only when the first build has come this
        // far.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(news) && File.ReadAllText(news).Contains(BuildNews.List), 30_000));
        string wish = XorCrypt.FileName("text.jp.bytes", ContentKeys.Load(Options).assetkey);
        var second = ContentBuild.Run(Options with
        {
            Wishes = new([wish]),
            News = line =>
            {
                isAsked.Set();
                if (line.StartsWith($"{BuildNews.Finished} {wish}"))
                    isThere.Set();
            },
        });
        // Awaited before cameMeanwhile is read, since the first build sets it on another thread.
        Assert.Empty((await first).Problems);
        // The second build found its files made by the first and had nothing to change.
        Assert.False(second.Changed);
        Assert.True(cameMeanwhile);
    }

    /// <summary>What players and the program get, by its place and its sum.</summary>
    static SortedDictionary<string, string> FilesOf(ContentOptions options) =>
        new(new[] { options.App, options.Served }.SelectMany(Directory.GetFiles).ToDictionary(
            file => Path.GetRelativePath(options.Output, file),
            static file => Convert.ToHexString(SHA256.HashData(File.ReadAllBytes(file)))), StringComparer.Ordinal);

    [Fact]
    public void OnlyWhatChangedIsBuiltAgain()
    {
        WriteSample();
        Assert.True(ContentBuild.Run(Options).Changed);
        var before = Files();
        Assert.False(ContentBuild.Run(Options).Changed);
        // Touches one text. The archive that holds it must be made again, and with it the list,
        // which names the size and sum of that archive.
        Write("texts/all.txt", "Hello = Good morning");
        Assert.True(ContentBuild.Run(Options).Changed);
        var keys = ContentKeys.Load(Options);
        // Files are compared by name and time of writing, so one that was written again with the
        // same bytes would count as changed too.
        Assert.Equal(new[] { "text.jp.bytes", "versionfile.bytes" }.Select(name => XorCrypt.FileName(name, keys.assetkey)).Order(), Files()
            .Except(before).Select(file => file.Name).Order());

        // Gathers the list at once. Were it put off until used, before would show the times after
        // the last build.
        List<(string Name, DateTime Time)> Files() =>
            [.. new[] { Options.App, Options.Served }.SelectMany(Directory.EnumerateFiles)
                .Select(file => (Path.GetFileName(file), File.GetLastWriteTimeUtc(file)))];
    }

    [Fact]
    public void ASavedFileIsSeenAtOnce()
    {
        Write("scenes/Hall.xml", "<Scene><Group name=\"wall\"><Image name=\"door\" color=\"#FF0000\" size=\"100 80\"/></Group></Scene>");
        ContentBuild.Run(Options);
        // No archives.txt was written here, and the scene is found in inappbundle.
        Scenes.Sources.Add(Archive.Open(Path.Combine(Options.App, "inappbundle")));
        Scenes.Load("Hall");
        Game.Step();
        var door = Scenes.FindObject("door")!;
        var live = LiveContent.Start(Options);
        // A change saved before LiveContent is ready might be taken for the first state, so the
        // test waits.
        Assert.True(SpinWait.SpinUntil(() => live.IsReady, 10_000));

        Write("scenes/Hall.xml", "<Scene><Group name=\"wall\"><Image name=\"door\" color=\"#00FF00\" size=\"100 120\"/></Group></Scene>");
        live.Update();
        // Checked on the object found before the change and without a step in between: it is
        // altered in place, not made anew.
        Assert.Equal((new Color(0, 1, 0), 120f), (door.Get<Image>()!.Color, door.Area!.Size.Y));

        Write("scenes/Hall.xml", "<Scene><Group name=\"wall\"><Image name=\"gate\"/></Group></Scene>");
        live.Update();
        // Now an object has to go and another to come, which is looked at after two steps.
        Game.Step();
        Game.Step();
        Assert.True(door.IsDestroyed);
        Assert.NotNull(Scenes.FindObject("gate"));
    }

    /// <summary>Somebody writes a move while the bench shows it.</summary>
    [Fact]
    public void ASavedMoveIsPlayedFromTheNextSetOn()
    {
        // A pattern for string.Format: {0} is the length of the clip and {1} the name of the
        // state, so the two versions differ in both.
        const string Moves = "<Actions of=\"4000_0_ilvaro\"><Clip name=\"SIT\" time=\"{0}\"><Shake at=\"0\"/></Clip>"
            + "<Machine name=\"DIE\"><State name=\"{1}\" entry=\"0\" loop=\"yes\"/></Machine></Actions>";
        // The managers and kinds must be there before LiveContent starts, because the saved move
        // ends up in them.
        BattleManager.CreateInstance();
        StatueActionResourceManager.CreateInstance();
        FrameEventManager.CreateInstance();
        ActionSetSet.Register();
        AnimationClipSet.Register();
        AuthoredFile.Register<FrameEventAssetData>();
        Write("archives.txt", File.ReadAllText(Path.Combine(new ContentOptions().Source, "archives.txt")));
        Write("figures/4000.xml", "<Figures><Figure name=\"4000_0_ilvaro\"/></Figures>");
        Write("actions/4000.xml", string.Format(Moves, 1, "Stand"));
        var live = LiveContent.Start(Options);
        Assert.True(SpinWait.SpinUntil(() => live.IsReady, 10_000));

        Write("actions/4000.xml", string.Format(Moves, 2, "Lie"));
        live.Update();
        var store = StatueActionResourceManager.Instance;
        Assert.Equal("Lie", store.SearchGetActionSetData("4000_0_ilvaro", HashString.Create("DIE"))?.States[0].Name);
        var clip = store.SearchGetAnimationData("4000_0_ilvaro", HashString.Create("SIT"), CommonAnimationType.CB_TYPE_MEDIUM, false);
        Assert.Equal(2, clip?.Length);
        // The keys are stored apart from the clip, by the hash of its name. They must have taken
        // the new length of 2 as well, or clip and keys would no longer fit together.
        Assert.Equal(2, FrameEventManager.Instance.SearchGetFrameEventData(HashString.Hash(clip!.Name))?.MaxSec);
    }

    /// <summary>
    /// The tests that copy the real content count on this: when it has a problem of its own, they
    /// fail along with this one.
    /// </summary>
    [Fact]
    public void TheGamesOwnContentIsSound() => Assert.Empty(ContentBuild.Run(new ContentOptions { CheckOnly = true }).Problems);
}
