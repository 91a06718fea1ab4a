using System.Diagnostics;
using System.Globalization;
using GwSystem.GwObject;
using Qov.Content;
using Qov.Desktop;
using Qov.Engine;

namespace Qov.Bench;

/// <summary>
/// What a frame of home, or of ten that fight, takes in two copies of the project: both stand ready and are asked in turn. Begin in the
/// newer one. An older one needs this file, and the lines of Program.cs that call it.
/// </summary>
static class PaceBench
{
    const int WarmUp = 10 * 60, Rounds = 24, Between = 60, Painted = 10;

    /// <summary>True if the words were for it: "compare FOLDER home" or "compare FOLDER fight".</summary>
    public static bool Run(string[] words)
    {
        if (words is ["pace", var own])
            Answer(own);
        else if (words is ["compare", var folder, var screen])
            Compare(folder, screen);
        else
            return false;
        return true;
    }

    static void Compare(string folder, string screen)
    {
        string home = Directory.GetCurrentDirectory(), program = Path.GetRelativePath(home, typeof(PaceBench).Assembly.Location);
        using var old = Start(folder);
        using var now = Start(home);
        double before = 0, after = 0;
        List<double> ratios = [];
        for (int round = 0; round <= Rounds; round++) // the first one makes what it needs
        {
            double first = Ask(old), second = Ask(now);
            if (round == 0)
                continue;
            before += first / Rounds;
            after += second / Rounds;
            ratios.Add(second / first);
        }
        old.Kill();
        now.Kill();
        ratios.Sort();
        Console.WriteLine($"{screen}: {before:0.0} ms of processor a frame there, {after:0.0} here: {after / before:0.00} of it "
            + $"(half of the rounds between {ratios[Rounds / 4]:0.00} and {ratios[Rounds * 3 / 4]:0.00})");

        Process Start(string copy)
        {
            var process = Process.Start(new ProcessStartInfo("dotnet", [program, "pace", screen])
            {
                WorkingDirectory = copy, // where it finds its content
                RedirectStandardInput = true,
                RedirectStandardOutput = true,
            })!;
            while (process.StandardOutput.ReadLine() is { } line && line != "ready")
                Console.WriteLine(line);
            return process;
        }

        static double Ask(Process process)
        {
            process.StandardInput.WriteLine();
            return double.Parse(process.StandardOutput.ReadLine()!, CultureInfo.InvariantCulture);
        }
    }

    static void Answer(string screen)
    {
        ContentBuild.Run();
        var folder = Directory.CreateTempSubdirectory("qov-bench");
        using var window = new Window("bench", 1600, 900, hidden: true);
        using var client = screen == "home" ? new Client(folder.FullName, stepped: true) : ShowFight();
        if (screen == "home")
        {
            var road = new Road(new Player());
            road.To("Mypage");
            road.Rest();
        }
        folder.Delete(recursive: true);
        for (int i = 0; i < WarmUp; i++)
            Step();
        var renderer = new SceneRenderer(window.Graphics);
        Console.WriteLine("ready");
        while (Console.ReadLine() is not null)
        {
            for (int i = 0; i < Between; i++)
                Step();
            var start = Environment.CpuUsage.TotalTime;
            for (int i = 0; i < Painted; i++)
            {
                Step();
                renderer.Draw(1600, 900);
                window.Graphics.Gl.Finish();
            }
            double each = (Environment.CpuUsage.TotalTime - start).TotalMilliseconds / Painted;
            Console.WriteLine(each.ToString(CultureInfo.InvariantCulture));
        }
    }

    public static Client ShowFight()
    {
        BattleBench.Current = new()
        {
            Seconds = double.PositiveInfinity,
            IsFilmed = true,
            Foes = "4010 guard, 4020 lens, 4080 guard, 4110 guard, 3040 guard, 4000 guard, 4010 guard, 4020 lens, 4080 guard",
        };
        return Client.Show("BattleBenchUI", stepped: true);
    }

    static void Step()
    {
        Game.Step(1.0 / 60);
        GameObjectManager.Instance.CheckAllObject(KeepUp, GameObjectManager.ObjectType.Normal);
    }

    /// <summary>Nobody falls for good.</summary>
    public static bool KeepUp(ObjectHandle handle, QovObject item)
    {
        if (item.Status is { } status && status.GetLeftHpRate() < 0.5f)
            status.SetHp(status.GetHpMax());
        return true;
    }
}
