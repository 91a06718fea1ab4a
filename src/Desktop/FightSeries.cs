using System.Diagnostics;

namespace Qov.Desktop;

/// <summary>The same battle with other dice, each by a new player in a process of its own; tells how each ended.</summary>
static class FightSeries
{
    /// <returns>0 if all were won.</returns>
    public static int Run(string[] args, Options options)
    {
        int lost = 0;
        for (int seed = options.Seed; seed < options.Seed + options.Times; seed++)
        {
            string data = Directory.CreateTempSubdirectory("qov-series-").FullName;
            string[] own = [.. args, "--times", "1", "--seed", $"{seed}", "--data", data];
            using var process = Process.Start(new ProcessStartInfo(Environment.ProcessPath!, own) { RedirectStandardOutput = true })!;
            string[] told = process.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries);
            process.WaitForExit();
            Directory.Delete(data, true);
            lost += process.ExitCode == 0 ? 0 : 1;
            Console.WriteLine($"seed {seed}: {(told.Length > 1 ? told[^2].Trim() : "nothing")}{(process.ExitCode == 0 ? "" : "   <--")}");
        }
        Console.WriteLine($"{options.Times - lost} of {options.Times} won");
        return lost == 0 ? 0 : 1;
    }
}
