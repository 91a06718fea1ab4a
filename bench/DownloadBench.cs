/*
 * Measures how long the game's own loader takes for a set of sealed archives, against a bare HTTP
 * download of the same files. Run lets Make write the archives and their version list into a
 * temporary folder, which a local server then offers, once with a speed setting of 0 and once with
 * 36,000,000. For each speed, Plain and Game take turns for eight rounds and the shortest time of
 * each is kept. The folder is deleted at the end, also after a failure.
 */
using System.Diagnostics;
using System.Security.Cryptography;
using GwSystem.GwIO;
using Qov.Engine;
using Qov.Server;

namespace Qov.Bench;

/// <summary>
/// 200 archives of mixed size from the server of this machine: fetched, checked, deciphered and opened by the game, beside a plain download
/// of the same files.
/// </summary>
static class DownloadBench
{
    /// <summary>
    /// Make seals with this pair and Game sets up its loader with it, so both must use the same
    /// one.
    /// </summary>
    const string Key = "0123456789abcdef", Vector = "fedcba9876543210";

    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("qov-bench").FullName;
        string served = Directory.CreateDirectory(Path.Combine(folder, "served")).FullName;
        try
        {
            var files = Make(served);
            foreach (int speed in (int[])[0, 36_000_000])
            {
                using var server = LocalServer.Start(new()
                {
                    DataFolder = folder, DownloadFolder = served, DownloadSpeed = speed,
                    Log = static _ => { }
                });
                string address = server.Address + "/data/";
                double plain = double.MaxValue, game = double.MaxValue;
                for (int round = 0; round < 8; round++) // the best of them: the first ones warm up, others share the machine
                {
                    // Each round gets a folder of its own, so no round finds files that an earlier
                    // one has stored.
                    plain = Math.Min(plain, Plain(address, files, Path.Combine(folder, $"plain{speed}-{round}")));
                    game = Math.Min(game, Game(address, files, Path.Combine(folder, $"game{speed}-{round}")));
                }
                Console.WriteLine($"{files.Count} archives, {files.Sum(file => file.size) >> 20} MB, {(speed == 0 ? "as fast as the machine" : $"{speed / 1_000_000} MB a second")}: "
                    + $"plain {plain * 1000:0} ms, in the game {game * 1000:0} ms, ratio {game / plain:0.00}");
            }
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>
    /// The fixed seed gives the same sizes and contents in each run, which keeps results
    /// comparable.
    /// </summary>
    static List<VersionInfo> Make(string folder)
    {
        var random = new System.Random(1);
        var cipher = new GwSystem.GwSecurity.Cryptgraphy(Key, Vector);
        var files = new List<VersionInfo>();
        for (int i = 0; i < 200; i++)
        {
            // The upper bound of Next is exclusive, so sizes are powers of two from 1 << 10, 1 KB,
            // to 1 << 20, 1 MB.
            byte[] content = new byte[1 << random.Next(10, 21)];
            random.NextBytes(content);
            byte[] file = cipher.Seal(Archive.Write([new($"assets/{i}", "text", content)]), 1024)!;
            // Size and checksum are those of the sealed file, because that is what travels.
            files.Add(new()
            {
                path = $"archive{i}.bytes", size = file.Length, isEncrypt = true,
                md5Sum = Convert.ToHexStringLower(MD5.HashData(file))
            });
            File.WriteAllBytes(Path.Combine(folder, files[^1].path), file);
        }
        byte[] list = Archive.Write([DataAsset.Item(ResourceConst.VersionAssetFilePath,
            new AssetBundleVersionInfo { VersionData = files })]);
        // The list is stored under a name derived from the key, beside the archives, since Game
        // has to load it before any of them.
        File.WriteAllBytes(Path.Combine(folder, GwSystem.GwSecurity.XorCrypt.FileName("versionfile.bytes", Key)), list);
        return files;
    }

    /// <summary>Three at a time, straight into files.</summary>
    static double Plain(string address, List<VersionInfo> files, string folder)
    {
        Directory.CreateDirectory(folder);
        using var http = new HttpClient();
        // The clock starts after the folder and the client are made; Wait blocks until the last
        // file is written and passes on a failed download as an exception.
        long start = Stopwatch.GetTimestamp();
        Parallel.ForEachAsync(files, new ParallelOptions { MaxDegreeOfParallelism = 3 }, async (file, cancel) =>
        {
            await using var source = await http.GetStreamAsync(address + file.path, cancel);
            await using var target = File.Create(Path.Combine(folder, file.path));
            await source.CopyToAsync(target, cancel);
        }).Wait();
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>With 60 frames a second, as when somebody plays.</summary>
    static double Game(string address, List<VersionInfo> files, string folder)
    {
        // The data folder is set before the engine starts and the manager exists, and the
        // addresses and keys before anything is requested.
        Folders.Data = folder;
        Engine.Game.Start();
        MenuLayer.Register();
        new SceneObject("Manager").Add<QovManager>();
        var resources = ResourceManager.Instance;
        resources.SetURLFunction((names, complete) => complete(names, [.. names.Select(name => address + name)], true));
        resources.InitCryptgraphy(Key, Vector);
        AssetVersionManager.Instance.Setup(resources.GetBasePath(), Key, Vector);
        var versions = resources.HostComponent.Start(AssetVersionManager.Instance.LoadServerVersionData(static () =>
            throw new InvalidOperationException("no version list")));
        // The version list is waited for before the clock starts, so only the archives are timed.
        StepUntil(() => versions.IsDone);

        long start = Stopwatch.GetTimestamp();
        var progress = resources.BindBundle([.. files.Select(file => file.path)]);
        StepUntil(() => !resources.IsLoading());
        // Loading also ends when items failed, and a run with missing archives would look fast, so
        // an error stops the benchmark.
        if (progress.Any(item => item.IsError))
            throw new InvalidOperationException("some archives didn't arrive");
        return Stopwatch.GetElapsedTime(start).TotalSeconds;
    }

    /// <summary>
    /// Sleeps for what is left of a sixtieth of a second: after a step of 5 ms that is about 11.7
    /// ms. A longer step is followed by the next at once. The condition is only looked at between
    /// steps, so a measured time can include the rest of a frame.
    /// </summary>
    static void StepUntil(Func<bool> condition)
    {
        while (!condition())
        {
            long start = Stopwatch.GetTimestamp();
            Engine.Game.Step();
            var rest = TimeSpan.FromSeconds(1.0 / 60) - Stopwatch.GetElapsedTime(start);
            if (rest > TimeSpan.Zero)
                Thread.Sleep(rest);
        }
    }
}
