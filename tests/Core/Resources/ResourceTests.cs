/*
 * Tests download, checking, loading and release of archives against a ContentServer, with a
 * temporary folder for each test. The constructor offers eight archives and calls Begin, which
 * starts the game, hands over addresses and keys, loads the version list and then clears the
 * recorded requests, so that tests count downloads alone. A further Begin over the same folder
 * acts as a restart of the program. Run steps the game until a routine has ended, and Load returns
 * the text of each archive's asset: the archive's name, or nothing if it failed. Tests that change
 * Shelf, Patience or the server's address put them back, as these are static.
 */
using System.Collections;
using System.Net;
using System.Text;
using GwSystem.GwIO;
using GwSystem.GwSecurity;
using Qov.Tests.Server;

namespace Qov.Tests.Resources;

public class ResourceTests : EngineTest
{
    readonly string folder = Directory.CreateTempSubdirectory("qov").FullName;
    readonly ContentServer server = new();

    public ResourceTests()
    {
        Folders.Data = folder;
        // The remainders give each mix twice: 0 and 4 are plain, 1 and 5 sealed, 2 and 6
        // scrambled, 3 and 7 both. The size leaves room for damage at byte 50,000.
        for (int i = 0; i < 8; i++)
            server.Add($"archive{i}", isSealed: i % 2 == 1, isScrambled: i % 4 > 1, size: 100_000);
        Begin();
    }

    static ResourceManager Resources => ResourceManager.Instance;

    /// <summary>A run of the program up to the title load.</summary>
    void Begin(string vector = ContentServer.Vector)
    {
        Game.Start(stepped: true);
        MenuLayer.Register();
        new SceneObject("Manager").Add<QovManager>();
        Resources.SetURLFunction(server.GiveAddresses);
        Resources.InitCryptgraphy(ContentServer.Key, ContentServer.Vector);
        // The caller's vector goes to the version manager alone, while ResourceManager gets the
        // right one. OnlyDamageIsCalledDamage uses this to come back with another key to the list
        // of downloads.
        AssetVersionManager.Instance.Setup(Resources.GetBasePath(), ContentServer.Key, vector);
        Run(AssetVersionManager.Instance.LoadServerVersionData(() => Assert.Fail("no version list")));
        server.Requests.Clear();
    }

    static void Run(IEnumerator steps)
    {
        var routine = Resources.HostComponent.Start(steps);
        // The end of the routine says nothing of its success; that is for the caller to check.
        Assert.True(Game.StepUntil(() => routine.IsDone));
    }

    /// <summary>Opens the archives and loads what is in them.</summary>
    static string[] Load(params string[] names)
    {
        // The archives stay open afterwards, which the tests that close or drop them rely on.
        Run(ResourceUtility.Instance.LoadAllAssets(names, unbindAssetBundle: false));
        // Asks for Assets where Add wrote assets, so the case of a path must not matter. TrimEnd
        // takes off the padding that Add put on.
        return [.. names.Select(name => (Resources.GetResources(name, $"Assets/{name}.txt") as TextAsset)?.Text.TrimEnd() ?? "")];
    }

    static readonly string[] all = [.. Enumerable.Range(0, 8).Select(i => $"archive{i}")];

    string PathOf(string name) => Path.Combine(Folders.Downloads, name);

    [Fact]
    public void ArchivesArriveOnceAndDamagedCopiesAreFetchedAgain()
    {
        server.Misbehave = static (_, _) =>
        {
            Thread.Sleep(20); // long enough for downloads to meet
            return false;
        };
        Assert.Equal(all, Load(all));
        // One request for each archive, and no more than three of them met at the server.
        Assert.Equal((8, 3), (server.Requests.Count, server.MostAtOnce));
        Assert.True(Game.StepUntil(() => Clock.RealTime > 12)); // the list of downloads is saved

        Begin();
        Assert.Equal(all, Load(all));
        Assert.Empty(server.Requests);

        // Cut short; damaged in its list; damaged where only the cipher's result can show it.
        File.WriteAllBytes(PathOf("archive0.bytes"), File.ReadAllBytes(PathOf("archive0.bytes"))[..^1]);
        Damage("archive4.bytes", 9);
        Damage("archive5.bytes", 30);
        Begin();
        Assert.Equal(all, Load(all));
        Assert.Equal(["archive0.bytes", "archive4.bytes", "archive5.bytes"], server.Requests.Order());
    }

    [Fact]
    public void TheWayToTheTitleForgetsNoDownload()
    {
        Load("archive0");
        Assert.True(Game.StepUntil(() => Clock.RealTime > 6)); // the list of downloads was saved a moment ago
        // Comes after the last save, so unless the way to the title keeps its entry, this archive
        // would be fetched again below.
        Load("archive1");
        ReturnToTitle.Run(ReturnToTitle.ArchivesRest);
        Resources.InitCryptgraphy(ContentServer.Key, ContentServer.Vector);
        Run(AssetVersionManager.Instance.LoadServerVersionData(() => Assert.Fail("no version list")));
        server.Requests.Clear();
        Load("archive0", "archive1");
        Assert.Empty(server.Requests);
    }

    [Fact]
    public void TheGamesServerGivesKeysAddressesAndFiles()
    {
        using var game = new TestServer();
        game.Restart(options => options with { Keys = new(ContentServer.Key, ContentServer.Vector) });
        server.CopyTo(game.Options.DownloadFolder!);
        // With the content server closed, keys, addresses and files have to come from the game's
        // server.
        server.Dispose();
        var player = new Caller(game).Begin();
        (RequestResponseManager.Instance.uuid, RequestResponseManager.Instance.session) = (player.Uuid, player.Session);
        HttpConst.SetURL(game.Address);
        try
        {
            Resources.Clean();
            Resources.SetURLFunction(ResourceUtility.Instance.RequestFileURLs);
            Run(Begin());
            Assert.Equal(all, Load(all));
        }
        finally
        {
            HttpConst.InitServerURL();
        }

        static IEnumerator Begin()
        {
            var keys = Api.Ask(new GetKeyRequest());
            // Param is read after the reply is there, and the keys must be in place before the
            // version list is loaded.
            yield return keys;
            Resources.InitCryptgraphy(keys.Param.assetkey, keys.Param.assetvector);
            yield return AssetVersionManager.Instance.LoadServerVersionData(() => Assert.Fail("no version list"));
        }
    }

    [Fact]
    public void AChangedByteIsMendedAtTheNextStart()
    {
        Load("archive0", "archive1");
        // Without a saved list the files could be fetched at the next start just for being
        // unknown, which would prove nothing about the damage.
        Assert.True(Game.StepUntil(() => Clock.RealTime > 6));
        byte[] sound = File.ReadAllBytes(PathOf("archive1.bytes"));
        Damage("archive0.bytes", 50_000);
        Damage("archive1.bytes", 50_000);
        Begin();
        Assert.Equal(["archive0"], Load("archive0"));
        // This way fetches a file without loading an asset from it, so the damage has to be found
        // here too.
        Run(ResourceUtility.Instance.DownloadFileAndWait(["archive1.bytes"])); // as sound packs come
        Assert.Equal(sound, File.ReadAllBytes(PathOf("archive1.bytes")));
    }

    /// <summary>The server is on this machine, and so are its files: only what is damaged or missing there is fetched.</summary>
    [Fact]
    public void WhatLiesReadyIsNotCopied()
    {
        Folders.Shelf = Directory.CreateDirectory(Path.Combine(folder, "shelf")).FullName;
        try
        {
            server.CopyTo(Folders.Shelf);
            // Nothing counts as missing though no archive has been downloaded yet: the shelf is
            // enough.
            Assert.Empty(AssetVersionManager.Instance.GetNoFilesLocally());
            File.Delete(Path.Combine(Folders.Shelf, "archive1.bytes"));
            byte[] file = File.ReadAllBytes(Path.Combine(Folders.Shelf, "archive4.bytes"));
            // The length stays right, so the size can't give the change away.
            file[50_000] ^= 1;
            File.WriteAllBytes(Path.Combine(Folders.Shelf, "archive4.bytes"), file);
            Assert.Equal(all, Load(all));
            Assert.Equal(["archive1.bytes", "archive4.bytes"], server.Requests.Order());
        }
        finally
        {
            Folders.Shelf = null;
        }
    }

    /// <summary>
    /// The disk forgets while the game runs, and the archive may be closed by then: the player is told, and the next visit fetches it.
    /// </summary>
    [Fact]
    public void DamageInTheMiddleIsToldAndMended()
    {
        // Opened while still sound; the file changes between the opening and the reading of its
        // asset.
        Run(ResourceUtility.Instance.LoadAssetBundle("archive0"));
        Damage("archive0.bytes", 50_000);
        Assert.Equal([""], Load("archive0"));
        Game.Step();
        Assert.Equal(ErrorReasonType.SumCheck, ErrorManager.Instance.errorReasonType);
        ErrorManager.Instance.ClearError();
        Assert.Equal(["missing scene: Error"], TakeErrors()); // no content here
        Begin();
        Assert.Equal(["archive0"], Load("archive0"));
    }

    void Damage(string name, int at)
    {
        byte[] file = File.ReadAllBytes(PathOf(name));
        // Turns one bit over and leaves the length as it was. The same call twice would undo
        // itself.
        file[at] ^= 1;
        File.WriteAllBytes(PathOf(name), file);
    }

    [Fact]
    public void ArchivesInMemoryAreAlwaysFetchedAndNeverKept()
    {
        const int rounds = HttpConst.ParallelDownloadMax + 1; // each gives its place to the next
        for (int round = 0; round < rounds; round++)
        {
            Run(ResourceUtility.Instance.LoadAssetBundle(["archive1"], downloadOnMemory: true));
            // Uses the archive that is open already, so each round costs one request. The unload
            // below is what makes the next round fetch again.
            Assert.Equal(["archive1"], Load("archive1"));
            Resources.UnloadBundle("archive1");
        }
        Assert.Equal(rounds, server.Requests.Count);
        Assert.False(File.Exists(PathOf("archive1.bytes")));
    }

    [Theory]
    [InlineData("404", 1, "E_00000031_R_1616")]
    [InlineData("silence", 4, "E_00000021")]
    [InlineData("other content", 4, "E_00000021")]
    [InlineData("breaks off", 4, "E_00000021_W_8")]
    [InlineData("no server", 0, "E_00000021_W_2")]
    [InlineData("disk full", 1, "E_00000002")]
    [InlineData("no addresses", 0, "")]
    [InlineData("fewer addresses than names", 1, "")]
    public void FaultsEndTheLoadAndTellWhy(string fault, int requests, string code)
    {
        // The first of the two names gets an address below and the second none, so one file is
        // asked for and the last entry of progress is the failed one.
        string[] names = fault == "fewer addresses than names" ? ["archive0", "archive4"] : ["archive0"];
        var patience = FileTransfer.Patience;
        try
        {
            // Each case leaves the response in another state: silence keeps it open, so that the
            // client's patience must run out, other content is complete but wrong, and breaks off
            // promises 1000 bytes and sends 10.
            server.Misbehave = (_, response) =>
            {
                switch (fault)
                {
                    case "404":
                        response.StatusCode = 404;
                        response.Close();
                        return true;
                    case "silence":
                        return true;
                    case "other content":
                        response.Close(new byte[10], willBlock: false);
                        return true;
                    case "breaks off":
                        response.ContentLength64 = 1000;
                        response.OutputStream.Write(new byte[10]);
                        response.OutputStream.Flush();
                        response.Abort();
                        return true;
                    default:
                        return false;
                }
            };
            if (fault == "silence")
                FileTransfer.Patience = TimeSpan.FromSeconds(0.5); // a request must get to the server before it ends
            // Nothing is expected to listen on port 1, so the connection fails before any request
            // is made.
            if (fault == "no server")
                Resources.SetURLFunction((names, complete) => complete(names, ["http://localhost:1/"], true));
            if (fault == "no addresses")
                Resources.SetURLFunction((names, complete) => complete(names, null, false));
            if (fault == "fewer addresses than names")
                Resources.SetURLFunction((names, complete) => complete(names, [server.Address + names[0]], true));
            if (fault == "disk full")
            {
                Assert.SkipUnless(File.Exists("/dev/full"), "needs a device that is always full");
                Directory.CreateDirectory(Folders.Downloads);
                // The number that the transfer gives its part isn't known here, so each from 0 to
                // 499 leads to the full device.
                for (int part = 0; part < 500; part++)
                    File.CreateSymbolicLink(PathOf($"archive0.bytes.{part}.part"), "/dev/full");
            }

            var progress = Resources.BindBundle(names);
            Assert.True(Game.StepUntil(() => !Resources.IsLoading()));
            Assert.True(progress[^1] is { IsDone: true, IsError: true });
        }
        finally
        {
            FileTransfer.Patience = patience;
        }
        // Silence, wrong content and a broken line are tried four times, while a 404 or a full
        // disk ends the load at the first.
        Assert.Equal(requests, server.Requests.Count);
        // The code counts where an error was reported; missing addresses fail the load without
        // one.
        Assert.Equal(code, ErrorManager.Instance.errorReasonType == ErrorReasonType.None ? "" : ErrorManager.Instance.errorCodeStr);
        TakeErrors();
    }

    [Fact]
    public void AServerThatIsBusyForAMomentIsAskedAgain()
    {
        // The server answers 503 once and then serves the file. Unlike the 404 above, that is
        // worth another try.
        bool isBusy = true;
        server.Misbehave = (_, response) =>
        {
            if (!isBusy)
                return false;
            isBusy = false;
            response.StatusCode = 503;
            response.Close();
            return true;
        };
        Assert.Equal(["archive0"], Load("archive0"));
    }

    /// <summary>Patience is for each piece, however long the whole file takes.</summary>
    [Fact]
    public void ASlowLineIsNoSilentOne()
    {
        server.CopyTo(folder);
        server.Misbehave = (name, response) =>
        {
            foreach (byte[] piece in File.ReadAllBytes(Path.Combine(folder, name)).Chunk(20_000))
            {
                // Some five pieces with 0.1 seconds after each make about half a second, longer
                // than the patience of 0.3, but no single pause reaches it.
                response.OutputStream.Write(piece);
                response.OutputStream.Flush();
                Thread.Sleep(100);
            }
            response.Close();
            return true;
        };
        var patience = FileTransfer.Patience;
        FileTransfer.Patience = TimeSpan.FromSeconds(0.3);
        try
        {
            Assert.Equal(["archive0"], Load("archive0"));
        }
        finally
        {
            FileTransfer.Patience = patience;
        }
    }

    [Fact]
    public void WorkCanBeBrokenOffAtAnyMoment()
    {
        // Each round lets one more frame pass, from none to five, so Cancel meets the work at
        // different stages.
        for (int frames = 0; frames < 6; frames++)
        {
            var progress = Resources.BindBundle(all);
            for (int i = 0; i < frames; i++)
                Game.Step();
            Resources.Cancel();
            Assert.False(Resources.IsLoading());
            Assert.All(progress, item => Assert.True(item.IsDone));
            // After Cancel new work fails at once; Clean and the keys make the manager usable
            // again for the next round.
            Assert.True(Resources.BindBundle(all).All(item => item.IsError));
            Resources.Clean();
            Resources.InitCryptgraphy(ContentServer.Key, ContentServer.Vector);
        }
        Assert.Equal(all, Load(all));
        Assert.Empty(Directory.GetFiles(Folders.Downloads, "*.part"));
    }

    [Fact]
    public void ChangeOfScreensDropsWhatOpenArchivesGaveAndNobodyElseHolds()
    {
        Load("archive0", "archive1", "archive2");
        Resources.LoadAssets("archive0", ["assets/archive0.txt"]); // asked for twice, to be given back twice
        // One of the two holds is left, so the asset must still be there afterwards.
        Resources.UnloadAsset("archive0", "assets/archive0.txt");
        Resources.UnloadBundle("archive2");
        // archive0 is named, in capitals, and keeps its asset. archive1 is open but not named, so
        // its asset goes while the archive stays open. archive2 was closed before, so its asset is
        // left alone.
        Resources.ReplaceCacheAB(["ARCHIVE0", "archive3"]);

        Assert.Equal([true, false, true], new[] { "archive0", "archive1", "archive2" }.Select(name =>
            Resources.IsResources(name, $"assets/{name}.txt")));
        Assert.Equal([true, true, false], new[] { "archive0", "archive1", "archive2" }.Select(Resources.IsBundle));
        Resources.UnloadAsset("archive0", "assets/archive0.txt");
        Assert.False(Resources.IsResources("archive0", "assets/archive0.txt"));
    }

    [Fact]
    public void TwoWhoAskForTheSameShareTheWorkAndHoldItEach()
    {
        var binds = Resources.BindBundle(["archive0"]);
        // A name with and without its ending means the same archive and gives the same progress
        // object.
        Assert.Same(binds[0], Resources.BindBundle(["archive0.bytes"])[0]);
        Assert.True(Game.StepUntil(() => binds[0].IsDone));
        Assert.Single(server.Requests);

        var loads = Resources.LoadAllAssets("archive0");
        // archive1 was not opened here, and the load already under way in archive0 is what comes
        // back.
        Assert.Same(loads[0], Resources.LoadAsset(["archive1", "archive0"], "Assets/archive0.txt")[0]);
        Assert.True(Game.StepUntil(() => loads[0].IsDone));
        Resources.UnloadAsset("archive0", "assets/archive0.txt");
        Assert.True(Resources.IsResources("archive0", "assets/archive0.txt"));
    }

    [Fact]
    public void PurposesOfAStatueShareWhatTheyNeed()
    {
        string[] archives = ResourceConst.GetStatueAssetNameList(1001, ResourceConst.LoadStatueResourceType.All, BattleType.Battle);
        foreach (string archive in archives)
            server.Add(Path.GetFileNameWithoutExtension(archive));
        // The list loaded by the constructor doesn't know these archives yet.
        Run(AssetVersionManager.Instance.LoadServerVersionData(() => Assert.Fail("no version list")));
        var effects = new List<string>();
        // Names come into effects when an effect archive is handed to its user and go when it is
        // taken back.
        StatueArchives.SetUser(StatueArchiveKind.Effect, effects.Add, name => effects.Remove(name));

        var statue = new LoadStatueInfo(1001, BattleType.Battle);
        Run(statue.Load(ResourceConst.LoadStatueResourceType.Clan));
        Run(statue.Load(ResourceConst.LoadStatueResourceType.Battle));
        Assert.Equal(8, Loaded());
        // Four of the eight are there for Battle alone, so giving it up leaves the four that Clan
        // holds.
        statue.UnLoad(ResourceConst.LoadStatueResourceType.Battle);
        Assert.Equal(4, Loaded()); // model, common animations, action sets, common effects
        Assert.Contains("effect_statue_common_1001.bytes", effects);
        Assert.DoesNotContain("effect_statue_battle_1001.bytes", effects);
        statue.Clean();
        Assert.Equal(0, Loaded());

        var load = Resources.HostComponent.Start(statue.Load(ResourceConst.LoadStatueResourceType.Battle));
        statue.UnLoad(ResourceConst.LoadStatueResourceType.Battle); // nobody wants it any more when it comes
        Assert.True(Game.StepUntil(() => load.IsDone && !Resources.IsLoading()));
        Assert.Equal(0, Loaded());
        Assert.All(TakeErrors(), error => Assert.StartsWith("sound pack 1001", error)); // there is no voice for it here

        int Loaded() => archives.Count(Resources.IsLoadResourcesAll);
    }

    [Fact]
    public void NamesFromOutsideStayInTheDownloadFolder()
    {
        // The stray is put on the version list too, so that it can't be turned down merely for
        // being unknown.
        server.Add("../stray");
        Run(AssetVersionManager.Instance.LoadServerVersionData(() => Assert.Fail("no version list")));
        server.Requests.Clear();
        ResourceProgress[] progress = [.. Resources.DownloadFile(["../stray.bytes"]),
            .. Resources.BindBundle(["../stray"], forceDownload: true)];
        Assert.True(Game.StepUntil(() => progress.All(item => item.IsDone)));
        Assert.Empty(server.Requests);
        Assert.False(File.Exists(Path.Combine(folder, "stray.bytes")));
        Assert.NotEmpty(TakeErrors());
    }

    /// <summary>New content has other keys: the old downloads go without a word. A damaged list of them is told.</summary>
    [Theory]
    [InlineData(true, ErrorReasonType.None)]
    [InlineData(false, ErrorReasonType.Load)]
    public void OnlyDamageIsCalledDamage(bool isNew, ErrorReasonType told)
    {
        Load("archive0");
        // Writes the list of downloads now, so the test needn't wait for the timed save.
        AssetVersionManager.Instance.OnAppQuit();
        string list = PathOf("vcs.bytes");
        byte[] bytes = File.ReadAllBytes(list);
        if (!isNew)
            bytes[^1] ^= 1;
        File.WriteAllBytes(list, bytes);
        // With another vector the unharmed list belongs to other content: nothing is reported and
        // the folder is emptied. A changed bit under the right vector is reported, and files stay.
        Begin(isNew ? "another vector.." : ContentServer.Vector);
        Assert.Equal(told, ErrorManager.Instance.errorReasonType);
        Assert.Equal(isNew, !Directory.EnumerateFiles(Folders.Downloads).Any());
        Assert.Equal(isNew, TakeErrors().Count == 0); // an error ends the way to the title
    }

    [Fact]
    public void AddressesThatGrewOldAreAskedForAgain()
    {
        int asked = 0;
        Resources.SetURLFunction((names, complete) =>
        {
            server.GiveAddresses(names, complete);
            // The clock jumps after the addresses are given and before a file is fetched, so the
            // first ones are too old: asked for twice, fetched once.
            if (asked++ == 0)
                Clock.SetDate(Clock.Now.AddMinutes(10));
        });
        Assert.Equal(["archive0"], Load("archive0"));
        Assert.Equal((2, 1), (asked, server.Requests.Count));
    }

    /// <summary>
    /// The file is 40 bytes longer than its data, and its first two numbers are the length of the
    /// data and how much of it is enciphered. Short data is padded to whole 16-byte blocks, 100 to
    /// 112 and 120 to 128. Of 300 bytes 256 are enciphered and no padding is added, which gives
    /// 340.
    /// </summary>
    [Theory]
    [InlineData(100, 152, 112)]
    [InlineData(120, 168, 128)]
    [InlineData(300, 340, 256)]
    public void ListOfDownloadsIsEncipheredAndDamageIsTold(int content, int length, int enciphered)
    {
        var crypt = new Cryptgraphy(ContentServer.Key, ContentServer.Vector);
        string path = PathOf("list");
        byte[] text = Encoding.UTF8.GetBytes(new string('x', content));
        EncryptFile.Write(path, text, crypt);

        byte[] file = File.ReadAllBytes(path);
        Assert.Equal((length, length - 40, enciphered), (file.Length, BitConverter.ToInt32(file), BitConverter.ToInt32(file, 4)));
        // Reading gives the padding back as zeros, 12 of them for 100 bytes.
        Assert.Equal(text, EncryptFile.Read(path, crypt).AsSpan().TrimEnd((byte)0));
        for (int i = 0; i < length; i += 7)
        {
            // Built from the good bytes each time, so one byte at a time is wrong. Steps of 7
            // reach both the header and the data.
            File.WriteAllBytes(path, [.. file[..i], (byte)(file[i] ^ 4), .. file[(i + 1)..]]);
            if (i is < 4 or >= 8) // the sum doesn't cover how much is enciphered
                Assert.Throws<InvalidDataException>(() => EncryptFile.Read(path, crypt));
        }
    }

    public override void Dispose()
    {
        server.Dispose();
        Directory.Delete(folder, recursive: true);
        base.Dispose();
    }
}
