/*
 * Steps the game for a span of its own clock and prints a line whenever a fighter's action or
 * behaviour changes. Run() seeds the dice, then each pass shows the objects to Look(), turns
 * either the takes or the reel, and steps the player. Look() compares each fighter with the text
 * it kept for that handle.
 */
using System.Numerics;
using GwSystem.GwObject;
using Qov.AI;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>Lets minds fight on the bench, and tells what each does: for those who write them.</summary>
/// <param name="save">Takes a picture; null for none.</param>
sealed class BenchWatch(Player player, Options options, Action<string>? save)
{
    readonly Dictionary<ObjectHandle, string> last = [];
    double start;
    Takes? takes;

    public void Run(double seconds)
    {
        GwSystem.GwUtil.Random.Shared.SetSeed(options.Seed);
        AttackDamageCalculator.Dice.SetSeed(options.Seed);
        var reel = new Reel(options, save);
        takes = Takes.For(options, save);
        start = Clock.Time;
        for (; Clock.Time < start + seconds; player.Step())
        {
            // Looks before the first step, so the opening state is told at 0.00.
            GameObjectManager.Instance.CheckAllObject(Look, GameObjectManager.ObjectType.Normal);
            if (takes is null)
                reel.Turn(Clock.Time - start);
            else
                takes.Turn(Clock.Time - start);
        }
    }

    bool Look(ObjectHandle handle, QovObject item)
    {
        if (item is not CharacterObject { ActionController: { } controller, Mind: { } mind } fighter)
            return true;
        takes?.Follow(handle, fighter);
        string now = $"{controller.machine.Template,-28} {mind.Behaviour}";
        // Hit points and distance aren't part of the compared text, so a change in them alone
        // prints nothing.
        if (last.GetValueOrDefault(handle) == now)
            return true;
        last[handle] = now;
        string distance = mind.Target is { } target ? $"{Vector3.Distance(target.Position, fighter.Position):0.0} m" : "";
        string who = $"{(fighter.Side == CharacterSide.Player ? "own" : "foe")} {fighter.PersonalId} {handle}";
        Console.WriteLine($"{Clock.Time - start,6:0.00}  {who,-12} {fighter.Status?.GetHp(),5} HP {distance,6}  {now}");
        return true;
    }
}
