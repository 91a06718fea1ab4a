using System.Diagnostics;
using Qov.Content;
using Qov.Desktop;
using Qov.Engine;

namespace Qov.Bench;

/// <summary>What home costs to draw, the screen that players see most: as it comes, and with "Low" in the options.</summary>
static class HomeBench
{
    const int Rounds = 12, Frames = 12, WarmUp = 3;

    public static void Run()
    {
        ContentBuild.Run();
        string folder = Directory.CreateTempSubdirectory("qov-bench").FullName;
        using (var window = new Window("bench", 1600, 900, hidden: true))
        using (new Client(folder, stepped: true))
        {
            var road = new Road(new Player());
            road.To("Mypage");
            road.Rest();
            var renderer = new SceneRenderer(window.Graphics);
            List<double> standard = [], low = [];
            for (int round = 0; round < Rounds; round++) // in turn: the machine has moods
            {
                Measure((int)SaveDataSystem.ParamLevel.Lv3, standard);
                Measure((int)SaveDataSystem.ParamLevel.Lv1, low);
            }
            double usual = Median(standard), least = Median(low);
            Console.WriteLine($"home: {usual:0.0} ms a frame; \"Low\" {least:0.0} ms, {least / usual:0.00} of it");

            void Measure(int graphics, List<double> times)
            {
                SaveDataManager.Instance.systemSettings.GraphicsSetting = graphics;
                OptionSettingManager.Instance.SetGraphicsSetting();
                for (int frame = -WarmUp; frame < Frames; frame++)
                {
                    long start = Stopwatch.GetTimestamp();
                    Game.Step(1.0 / 60);
                    renderer.Draw(1600, 900);
                    window.Graphics.Gl.Finish();
                    if (frame >= 0)
                        times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
                }
            }
        }
        Directory.Delete(folder, recursive: true);
    }

    static double Median(List<double> times) => times.Order().ElementAt(times.Count / 2);
}
