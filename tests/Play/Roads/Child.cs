using System.Numerics;
using Qov.Engine;
using Xunit;

namespace Qov.Tests.Play;

/// <summary>Someone who presses whatever is there, with a bad connection.</summary>
public static class Child
{
    const int Deeds = 400;
    const double LongestLock = 40;

    /// <summary>An error in the log fails this play, as it does every other.</summary>
    [Play]
    public static void A_child_breaks_nothing_and_locks_nothing(Session session)
    {
        session.Start();
        session.GoTo(SceneChangeParam.ScneType.Mypage);
        PressEverything(session, seed: 7);
    }

    [Play]
    public static void A_child_in_a_battle_breaks_nothing_either(Session session)
    {
        session.Start();
        session.GoTo(SceneChangeParam.ScneType.Mypage);
        new Desktop.Fight(session.Player).Begin("STAGE_01_01_01");
        PressEverything(session, seed: 107);
    }

    [Play]
    public static void A_child_in_a_town_breaks_nothing_either(Session session)
    {
        session.Start();
        session.GoTo(SceneChangeParam.ScneType.Clan);
        PressEverything(session, seed: 207);
    }

    static void PressEverything(Session session, int seed)
    {
        var random = new System.Random(int.Parse(Environment.GetEnvironmentVariable("QOV_SEED") ?? $"{seed}"));
        var way = session.Way;
        double lockedSince = Clock.RealTime;
        for (int deed = 0; deed < Deeds; deed++)
        {
            if (Game.IsOver)
            {
                session.Start();
                lockedSince = Clock.RealTime;
            }
            if (random.Next(30) == 0)
                way.Lose = random.Next(1, 5);
            var widgets = Scenes.All.SelectMany(static scene => scene.Roots)
                .SelectMany(static root => root.GetAll<Widget>(withHidden: false)).ToList();
            var place = widgets.Count == 0 ? default : Middle(widgets[random.Next(widgets.Count)].Object.NeedArea());
            if (random.Next(20) == 0)
                Do(new InputEvent(InputKind.KeyDown) { Key = Key.Back }, new InputEvent(InputKind.KeyUp) { Key = Key.Back });
            else
                Do(new InputEvent(InputKind.TouchDown) { Position = place }, new InputEvent(InputKind.TouchUp) { Position = place });
            for (int frames = random.Next(2, 60); frames > 0; frames--)
            {
                session.Player.Step();
                if (!Idle.BlocksTouches())
                    lockedSince = Clock.RealTime;
                Assert.True(Clock.RealTime - lockedSince < LongestLock, string.Join(", ", Idle.Held()));
            }
        }

        void Do(params InputEvent[] events)
        {
            foreach (var e in events)
                Game.Step(1.0 / 60, [e]);
        }
    }

    static Vector2 Middle(Area area) => area.ToPicture((area.Min + area.Max) / 2);
}
