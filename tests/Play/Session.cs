using System.Text.RegularExpressions;
using Qov.Desktop;
using Qov.Engine;
using LocalServer = Qov.Server.LocalServer;
using Qov.Tests.Net;

namespace Qov.Tests.Play;

/// <summary>The game as one player on one device has it. Starting it again is what the next day is to him.</summary>
public sealed class Session(string folder) : IDisposable
{
    Client? client;
    LocalServer? server;
    Wayside? way;
    readonly Server.Dice dice = new(Chance.Seed);

    /// <summary>Holds all that is kept between two starts.</summary>
    public string Folder => folder;

    public Player Player { get; } = new();

    /// <summary>Another world than everybody's, for the server that <see cref="Way"/> leads to. Set it before.</summary>
    public Func<Server.ServerOptions, Server.ServerOptions> Rules { get; set; } = static options => options;

    /// <summary>A world of its own: everybody's, with some files changed. Call it before the first start.</summary>
    /// <param name="change">Gets the folder of its tables.</param>
    /// <param name="opensAll">All of it is open, and costs no stamina.</param>
    public void ChangeWorld(Action<string> change, bool opensAll = true)
    {
        string world = Path.Combine(folder, "world");
        Rules = options =>
        {
            Copy(options.WorldFolder, world);
            Copy(Path.Combine(options.WorldFolder, Shared), Path.Combine(world, Shared));
            change(world);
            return options with { WorldFolder = world, OpensAll = opensAll };
        };
        _ = Way;

        static void Copy(string from, string to)
        {
            foreach (string file in Directory.Exists(from) ? Directory.GetFiles(from, "*", SearchOption.AllDirectories) : [])
            {
                string copy = Path.Combine(to, Path.GetRelativePath(from, file));
                Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
                File.Copy(file, copy, overwrite: true);
            }
        }
    }

    /// <summary>For <see cref="ChangeWorld"/>: even the first stages cost stamina.</summary>
    public static void NobodyIsANewcomer(string world)
    {
        string config = Path.Combine(world, "config.csv");
        File.WriteAllText(config, Regex.Replace(File.ReadAllText(config), @"(gameStartStamina0Rank),\d+", "$1,0"));
    }

    /// <summary>Where tables stand, as the server's world sees it, that clients read too.</summary>
    static readonly string Shared = Path.Combine("..", "tables");

    /// <summary>
    /// The way to the server, for those who disturb it or watch it. Ask for it before the first start: from then on one server
    /// runs through all starts and for all devices.
    /// </summary>
    public Wayside Way
    {
        get
        {
            if (way is null)
            {
                way = new Wayside { Server = () => server!.Address };
                server = LocalServer.Start(Rules(Client.ServerFor(folder) with { Address = way.Address, Dice = dice }));
            }
            return way;
        }
    }

    /// <summary>Ends the program; between two starts its files are only files.</summary>
    public void Stop()
    {
        client?.Dispose();
        client = null;
    }

    /// <summary>Starts the program, ending it first if it runs.</summary>
    /// <param name="device">Another device has its own saves and downloads.</param>
    public void Start(string device = "", bool opensAll = false)
    {
        Stop();
        client = new Client(Path.Combine(folder, device), stepped: true, way?.Address, opensAll, dice);
    }

    /// <summary>Finds the way to a screen, and fails if that screen is then not at rest.</summary>
    public void GoTo(SceneChangeParam.ScneType screen)
    {
        new Road(Player).To(screen.ToString());
        Player.WaitIdle();
    }

    /// <summary>Lets somebody end his explanation of a screen that is seen for the first time.</summary>
    public void SkipHint()
    {
        Player.Wait(() => Player.CanTap("ScriptUIController/skipHintButton"), "the explanation");
        Player.Tap("ScriptUIController/skipHintButton");
        Player.WaitIdle();
    }

    public void Dispose()
    {
        Stop();
        way?.Dispose();
        server?.Dispose();
    }
}
