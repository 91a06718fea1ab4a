using GwSystem.GwIO;
using GwSystem.GwSecurity;
using Qov.Content;
using Qov.Engine;
using Qov.Server;
using Viewer;

namespace Qov.Desktop;

/// <summary>The whole game on this machine: its content, a server of its own, and the client. One process holds one.</summary>
public sealed class Client : IDisposable
{
    readonly LocalServer? server;
    readonly Shelf? shelf;

    /// <param name="data">Holds saves, downloads and the server's players; a new folder is a new player.</param>
    /// <param name="stepped">Frames are stepped by hand, as fast as the machine allows.</param>
    /// <param name="serverAddress">Another server than this machine's own.</param>
    /// <param name="opensAll">Every stage can be begun, and statues evolve for nothing.</param>
    /// <param name="dice">Those of this machine's own server.</param>
    public Client(string? data = null, bool stepped = false, string? serverAddress = null, bool opensAll = false,
        Server.Dice? dice = null)
        : this(data, stepped, serverAddress, opensAll, null, dice)
    {
    }

    /// <param name="work">What a first start still makes.</param>
    internal Client(string? data, bool stepped, string? serverAddress, bool opensAll, ContentWork? work, Server.Dice? dice = null)
    {
        var content = new ContentOptions();
        Folders.Application = content.App;
        if (data is not null)
            Folders.Data = data;

        shelf = new Shelf(work);
        FirstStart.IsUnderWay = () => shelf.IsUnderWay;
        FirstStart.IsComing = shelf.IsComing;
        FirstStart.IsSettled = shelf.IsSettled;
        FirstStart.Trouble = () => shelf.Trouble;
        if (serverAddress is null)
            server = LocalServer.Start(ServerFor(Folders.Data) with
            {
                OpensAll = opensAll,
                Dice = dice ?? new(),
                Announce = file => shelf.IsComing(file),
                Provide = shelf.Get,
            });
        Folders.Shelf = serverAddress is null ? content.Served : null;
        TitleUIController.DamagedStore = server?.DamagedStore;
        HttpConst.BuiltInServerUrl = serverAddress ?? server!.Address;

        MenuLayer.Register();
        Game.Start(stepped);
        ApplicationArchive.Open(isPart: work is { HasTitle: false });
        Scenes.LoadNow("Manager");
        AppMain.Initialize();
    }

    /// <summary>Until it is given back, no second window plays with what lies in the folder.</summary>
    /// <exception cref="StoreException">One does already, or the folder can't be used.</exception>
    public static IDisposable Reserve(string data)
    {
        try
        {
            Directory.CreateDirectory(data);
            return new FileStream(Path.Combine(data, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new StoreException(data, error);
        }
    }

    Client(bool stepped)
    {
        Folders.Application = new ContentOptions().App;
        MenuLayer.Register();
        Game.Start(stepped);
    }

    /// <summary>A server for this content that keeps its players in the folder.</summary>
    public static ServerOptions ServerFor(string data)
    {
        return new ServerOptions
        {
            DataFolder = Path.Combine(data, "server"),
            WorldFolder = new ContentOptions().World,
            DownloadFolder = new ContentOptions().Served,
            FindKeys = LoadKeys,
            Now = static () => Clock.Now,
        };
    }

    /// <summary>What is the same for all players, without a server.</summary>
    public static World ReadWorld() => new(new ServerOptions { DataFolder = "", WorldFolder = new ContentOptions().World });

    static Server.ContentKeys LoadKeys()
    {
        var made = Content.ContentKeys.Load(new ContentOptions());
        return new(made.assetkey, made.assetvector, made.soundkey, made.dataVersion);
    }

    /// <summary>One scene alone, without a server.</summary>
    public static Client Show(string scene, bool stepped)
    {
        var client = new Client(stepped);
        ApplicationArchive.Open();
        Scenes.LoadNow("Manager");
        OpenDownloads(new ContentOptions());
        TextManager.Instance.SetupInApp();
        DeveloperStage.Sounds = new SceneObject("sounds", scene: Scene.Permanent).Add<SceneSounds>().Start(SceneSounds.Open());
        Scenes.LoadNow("TouchEffectUI");
        TouchEffectUIController.Init();
        Scenes.LoadNow(scene);
        return client;
    }

    /// <summary>Nothing but the words why the game can't begin.</summary>
    public static Client Tell(StoreException error)
    {
        StartTroubleUIController.Trouble = ($"Store_{error.Trouble}", error.Folder);
        var client = new Client(stepped: false);
        ApplicationArchive.Open();
        Scenes.LoadNow("Manager");
        TextManager.Instance.SetupInApp();
        Scenes.LoadNow("StartTroubleUI");
        return client;
    }

    /// <summary>What the game would fetch from its server.</summary>
    static void OpenDownloads(ContentOptions content)
    {
        var keys = Content.ContentKeys.Load(content);
        var cipher = new Cryptgraphy(keys.assetkey, keys.assetvector);
        var resources = ResourceManager.Instance;
        Folders.Downloads = content.Served;
        resources.InitCryptgraphy(keys.assetkey, keys.assetvector);
        foreach (string file in Directory.EnumerateFiles(content.Served, "*.bytes")) // a stopped build leaves drafts beside them
            if (cipher.Unseal(File.ReadAllBytes(file)) is { } archive)
                resources.Hold(resources.ConvOriginalName(Path.GetFileName(file)), Archive.Open(archive, Path.GetFileName(file)));
    }

    public void Dispose()
    {
        Game.End();
        Sounds.Close();
        server?.Dispose();
        shelf?.Dispose();
    }
}
