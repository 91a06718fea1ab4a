using System.Diagnostics;
using System.Globalization;
using GwSystem.GwObject;
using Qov.Content;
using Qov.Desktop;
using Qov.Engine;

namespace Qov.Bench;

/// <summary>
/// What a frame of home, or of ten that fight, takes in two copies of the project: both stand ready and are asked in turn. Begin in the
/// newer one. An older one needs this file, <see cref="FixedFight"/>, and the lines of Program.cs that call this.
/// </summary>
static class PaceBench
{
    const int Rounds = 24, Between = 60, Painted = 12;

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
        bool isHome = screen == "home";
        var folder = Directory.CreateTempSubdirectory("qov-bench");
        using var window = new Window("bench", 1600, 900, hidden: true);
        using var client = isHome ? new Client(folder.FullName, stepped: true) : FixedFight.Show();
        if (isHome)
        {
            var road = new Road(new Player());
            road.To("Mypage");
            road.Rest();
        }
        else
            FixedFight.TakeOver();
        folder.Delete(recursive: true);
        var renderer = new SceneRenderer(window.Graphics);
        Console.WriteLine("ready");
        for (int moment = 0; Console.ReadLine() is not null; moment++)
        {
            if (isHome)
                for (int i = 0; i < Between; i++)
                    Game.Step(1.0 / 60);
            else
                FixedFight.GoTo(moment);
            // The same picture again and again: the least is what it takes when nobody disturbs.
            double least = Enumerable.Range(0, Painted).Min(_ => Paint());
            Console.WriteLine(least.ToString(CultureInfo.InvariantCulture));
        }

        double Paint()
        {
            var start = Environment.CpuUsage.TotalTime;
            renderer.Draw(1600, 900);
            window.Graphics.Gl.Finish();
            return (Environment.CpuUsage.TotalTime - start).TotalMilliseconds;
        }
    }
}
