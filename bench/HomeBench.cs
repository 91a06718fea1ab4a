/*
 * Times frames of home in a hidden window, in processor milliseconds of this process. Run brings a
 * new player to Mypage, lets FrameParts tell what single parts of the picture take, compares two
 * graphics levels in turn, then lays one cover after another over home. Measure and Cover set a
 * state and hand a list to Time, which draws by Draw and adds the mean of its frames; Median makes
 * one number of a list. Client and renderer stay the same throughout, so a setting lasts until
 * something changes it.
 */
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
        using var own = Process.GetCurrentProcess(); // its own time counts, however busy the machine is
        string folder = Directory.CreateTempSubdirectory("qov-bench").FullName;
        using (var window = new Window("bench", 1600, 900, hidden: true))
        using (new Client(folder, stepped: true))
        {
            var player = new Player();
            var road = new Road(player);
            road.To("Mypage");
            road.Rest();
            var renderer = new SceneRenderer(window.Graphics);
            // The number of the moment is ignored: each call just lets home go on for 0.7 seconds,
            // which gives another picture.
            FrameParts.Tell("home", window, renderer, _ => player.StepSeconds(0.7));
            List<double> standard = [], low = [];
            for (int round = 0; round < Rounds; round++) // in turn: the machine has moods
            {
                Measure((int)SaveDataSystem.ParamLevel.Lv3, standard);
                Measure((int)SaveDataSystem.ParamLevel.Lv1, low);
            }
            double usual = Median(standard), least = Median(low);
            Console.WriteLine($"home: {usual:0.0} ms of processor a frame; \"Low\" {least:0.0} ms, {least / usual:0.00} of it");

            foreach (string cover in new[] { "TrophyUI", "GiftBoxUI", "InformationUI", "FollowUI", "StaminaRecoveryUI" })
            {
                road.To(cover);
                road.Rest();
                Cover(cover);
                road.To("Mypage");
            }
            // This box is opened directly and not by the road, so a second passes before Cover
            // looks for its scene, which must be there by then.
            CommonUIManager.Instance.OpenTextBox(MultiWindowUIController.Type.Single, "Home_Friends", "Client_Mes_OK");
            player.StepSeconds(1);
            Cover("MultiWindowUI");

            void Cover(string cover)
            {
                List<double> open = [], veiled = [];
                for (int round = 0; round < Rounds; round++)
                {
                    Scenes.Find(cover)!.IsWindow = false; // home goes on moving behind it
                    Time(open);
                    Scenes.Find(cover)!.IsWindow = true;
                    Time(veiled);
                }
                Console.WriteLine($"{cover} over home: {Median(veiled):0.00} ms of processor a frame, "
                    + $"{Median(veiled) / Median(open):0.00} of what it takes while home moves");
            }

            void Measure(int graphics, List<double> times)
            {
                SaveDataManager.Instance.systemSettings.GraphicsSetting = graphics;
                OptionSettingManager.Instance.SetGraphicsSetting();
                Time(times);
            }

            void Time(List<double> times)
            {
                // The first frames after a change of level or cover go uncounted, so that what the
                // change itself costs stays out of the mean.
                for (int frame = 0; frame < WarmUp; frame++)
                    Draw();
                var start = own.TotalProcessorTime;
                for (int frame = 0; frame < Frames; frame++)
                    Draw();
                times.Add((own.TotalProcessorTime - start).TotalMilliseconds / Frames);
            }

            void Draw()
            {
                Game.Step(1.0 / 60);
                renderer.Draw(1600, 900);
                // Waits until the graphics commands are carried out, so that a frame's work
                // doesn't slip past the end of the timing.
                window.Graphics.Gl.Finish();
            }
        }
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Leaves the list in its own order. Of 12 times it takes index 6, the upper of the two middle
    /// ones; an empty list throws.
    /// </summary>
    static double Median(List<double> times) => times.Order().ElementAt(times.Count / 2);
}
