using System.Diagnostics;
using Qov.Desktop;
using Qov.Engine;
using static Qov.SceneChangeParam;

namespace Qov.Bench;

/// <summary>What it costs to open a screen again and again, for a player who owns much: the last time beside the first ones.</summary>
static class ScreenBench
{
    const int Rounds = 17;

    static readonly string[] screens =
        ["Gasha", "FormationGrowth", "StatueBuildSelect", "VorlanQuestCategorySelect", "PvpHome", "Shop1"];

    public static void Run()
    {
        string folder = Directory.CreateTempSubdirectory("qov-bench").FullName;
        using (new Client(folder, stepped: true))
        {
            var person = new Player();
            var road = new Road(person);
            road.To("Mypage");
            using (var store = new Server.Store(Client.ServerFor(folder).DataFolder, Console.Error.WriteLine))
            {
                var player = store.Find(SaveDataManager.Instance.LoadUUID()!)!;
                RequestBench.Collect(player);
                store.Save(player);
            }
            LoadingManager.Instance.StartLoad(ScneType.Title, LoadUIController.LoadType.Blank);
            person.Wait(static () => GameSceneSetManager.Instance.CurrentSceneType == ScneType.Title, "the title");
            road.To("Mypage"); // he comes in anew, and owns all that

            List<double> rounds = [];
            for (int i = 0; i < Rounds; i++)
            {
                long start = Stopwatch.GetTimestamp();
                foreach (string screen in screens)
                {
                    road.To(screen);
                    road.Rest();
                }
                rounds.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds / screens.Length);
            }
            // the very first round loads pictures and compiles code
            double early = rounds[1..4].Order().ElementAt(1), late = rounds[^3..].Order().ElementAt(1);
            Console.WriteLine($"a screen, until it rests: {rounds[0]:0} ms the first time, then {early:0} ms, "
                + $"after {(Rounds - 3) * screens.Length} screens {late:0} ms: {late / early:0.00} of it");
        }
        Directory.Delete(folder, recursive: true);
    }
}
