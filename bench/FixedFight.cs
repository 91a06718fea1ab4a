using System.Numerics;
using GwSystem.GwFrameWork;
using GwSystem.GwObject;
using Qov.Desktop;
using Qov.Engine;

namespace Qov.Bench;

/// <summary>
/// Ten that fight: as they like, or as a list says. Then each moment looks the same in every run, to the last pixel, and nearly the same
/// in an older copy of the project, whatever its minds would do.
/// </summary>
static class FixedFight
{
    const int FramesToCome = 10 * 60, FramesToRest = 2 * 60;

    static readonly HashString[] deeds = [.. new[] { "ATTACK", "SKILL_01", "SKILL_02" }.Select(HashString.Create)];

    static readonly List<CharacterObject> all = [];

    public static Client Show()
    {
        BattleBench.Current = new()
        {
            Seconds = double.PositiveInfinity,
            IsFilmed = true,
            Foes = "4010 guard, 4020 lens, 4080 guard, 4110 guard, 3040 guard, 4000 guard, 4010 guard, 4020 lens, 4080 guard",
        };
        return Client.Show("BattleBenchUI", stepped: true);
    }

    /// <summary>Nobody does what he likes any more.</summary>
    public static void TakeOver()
    {
        for (int i = 0; i < FramesToCome; i++)
        {
            Game.Step(1.0 / 60);
            all.Clear();
            GameObjectManager.Instance.CheckAllObject(Stop, GameObjectManager.ObjectType.Normal);
        }
    }

    static bool Stop(ObjectHandle handle, QovObject item)
    {
        if (item is CharacterObject fighter)
        {
            fighter.RunAI(false);
            all.Add(fighter);
        }
        return true;
    }

    /// <summary>All stand in a ring, and each does something, another thing each moment: time stops in the midst of it.</summary>
    /// <param name="moment">From 0; the 25th has the deeds of the first one again.</param>
    public static void GoTo(int moment)
    {
        for (int i = 0; i < all.Count; i++)
            Do(i, GameConst.BattleIdleActionName);
        Step(FramesToRest);
        GwSystem.GwUtil.Random.Shared.SetSeed(moment + 1);
        AttackDamageCalculator.Dice.SetSeed(moment + 1);
        for (int i = 0; i < all.Count; i++)
            Do(i, deeds[(i + moment) % deeds.Length]);
        Step(10 + 5 * (moment % 8));
        var eye = Camera.Main!.Object;
        eye.Position = new Vector3(0.8f, 3.2f, -7);
        eye.Rotation = Quaternion.CreateFromYawPitchRoll(-0.1f, 0.3f, 0);
    }

    static void Do(int number, HashString deed)
    {
        var fighter = all[number];
        fighter.Status?.SetHp(fighter.Status.GetHpMax());
        float turn = number * MathF.Tau / all.Count;
        fighter.Position = new Vector3(MathF.Sin(turn), 0, MathF.Cos(turn)) * (1.2f + number % 3);
        fighter.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, turn + MathF.PI);
        fighter.ActionController?.ChangeActionSetDirect(deed, 0, ActionSetPriority.Event);
    }

    static void Step(int frames)
    {
        for (int i = 0; i < frames; i++)
            Game.Step(1.0 / 60);
    }
}
