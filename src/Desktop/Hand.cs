using System.Globalization;
using System.Numerics;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>Plays a battle by the keyboard, as somebody would who has just come.</summary>
/// <param name="script">
/// Keys and how many seconds he holds them, such as "S 3, SD 1, J 0"; "fight JK 60": runs to who is nearest and knows these keys only;
/// "duel JK 60": steps aside from blows, too, once he has seen them come, looks for the one to beat, and lets a fresher one take over;
/// "tap pauseButton 1".
/// The last one goes on.
/// </param>
sealed class Hand(Player player, string script)
{
    /// <summary>Seconds between two looks at the fight, and between two presses.</summary>
    const double Look = 0.2, Press = 0.4;

    /// <summary>From when a blow begins until he steps aside, and until he thinks of it again.</summary>
    const double Reaction = 0.3, Breath = 0.9;

    const float Reach = 1.9f;
    const string Fights = "fight", Duels = "duel", Taps = "tap";

    readonly Queue<string[]> steps = new(script.Split(',', StringSplitOptions.TrimEntries).Select(static step => step.Split(' ')));
    readonly HashSet<Key> held = [];
    readonly AI.Detour detour = new();
    readonly Dictionary<CharacterObject, double> blows = [];
    double until = double.NegativeInfinity, nextLook, nextPress, nextStep;
    string[] step = [];
    int pressed;

    static CharacterObject? Led => TeamManager.Instance.GetControllerCharacter();

    /// <summary>Call it each frame of the fight.</summary>
    public void Play()
    {
        if (Clock.Time >= until && steps.TryDequeue(out var next))
        {
            step = next;
            until = Clock.Time + double.Parse(step[^1], CultureInfo.InvariantCulture);
            if (step[0] == Taps)
                player.Tap(step[1]);
        }
        if (step[0] == Duels && SeesBlow())
            StepAside();
        else if (step[0] is Fights or Duels)
            Fight(step[1]);
        else if (step[0] != Taps)
            Hold(step[0].Select(KeyOf));
    }

    void Fight(string keys)
    {
        if (Clock.Time < nextLook || Led is not { } led)
            return;
        nextLook = Clock.Time + Look;
        if (step[0] == Duels && Fresher(led) is { } picture)
        {
            player.Press(picture);
            return;
        }
        var enemy = Enemies.OrderByDescending(enemy => step[0] == Duels && enemy.IsCharacterAttribute(CharacterAttribute.Boss))
            .ThenBy(enemy => Vector3.Distance(enemy.Position, led.Position)).FirstOrDefault();
        var way = ((enemy?.Position ?? NextZone(led) ?? led.Position) - led.Position) with { Y = 0 };
        bool isThere = enemy is not null && way.Length() < Reach;
        Hold(isThere || way == default ? [] : Towards(detour.Lead(led.Position, Vector3.Normalize(way), way.Length())));
        if (!isThere || Clock.Time < nextPress)
            return;
        nextPress = Clock.Time + Press;
        player.Press(KeyOf(keys[pressed++ % keys.Length]));
    }

    /// <summary>The key of who should go on before the one in play breaks.</summary>
    static Key? Fresher(CharacterObject led)
    {
        const float tired = 0.4f, clearly = 0.2f;
        if (led is not { MyTeam: { } team, Status: { } own } || own.GetLeftHpRate() is var left && left > tired)
            return null;
        int fresh = Enumerable.Range(0, team.GetTeamMemberNum()).MaxBy(LifeOf);
        return LifeOf(fresh) > left + clearly ? Key.D1 + fresh : null;

        float LifeOf(int slot) =>
            team.IsEnableChangeUnit(slot, forceChange: false) ? team.GetUnitCharacter(slot)?.Status?.GetLeftHpRate() ?? 0 : 0;
    }

    /// <summary>Somebody near strikes, and has begun long enough ago.</summary>
    bool SeesBlow()
    {
        if (Led is not { } led)
            return false;
        double first = double.PositiveInfinity;
        foreach (var enemy in Enemies)
            if (!Threatens(enemy, led))
                blows.Remove(enemy);
            else if (blows.TryAdd(enemy, Clock.Time) || blows[enemy] < first)
                first = blows[enemy];
        return Clock.Time >= first + Reaction && Clock.Time >= nextStep;
    }

    static bool Threatens(CharacterObject enemy, CharacterObject led)
    {
        const float least = 2.5f, air = 0.8f;
        var way = led.Position - enemy.Position;
        return enemy.GetCurrentActionSkillSlot(out var slot) && Vector3.Dot(way, enemy.Forward) > 0
            && way.Length() < MathF.Max(least, enemy.Status!.GetSkillRange(slot) + air);
    }

    void StepAside()
    {
        nextStep = Clock.Time + Breath;
        nextLook = Clock.Time + Look;
        Hold([pressed % 2 == 0 ? Key.A : Key.D]);
        player.Press(Key.Space);
    }

    static IEnumerable<CharacterObject> Enemies => BattleManager.Instance.battleInfo.enemyList
        .Select(static handle => GameObjectManager.Instance.GetObject<CharacterObject>(handle)).OfType<CharacterObject>()
        .Where(static enemy => enemy.Status?.IsDead() == false);

    /// <summary>Where the next ones wait.</summary>
    static Vector3? NextZone(CharacterObject led) =>
        GameObjectSpawnManager.Instance.GetNearestTriggerSpawnObj(led.Position, checkNotTriggered: true)?.Position;

    /// <summary>The keys that lead there, as the camera sees it.</summary>
    static IEnumerable<Key> Towards(Vector3 way)
    {
        const float Aslant = 0.38f;
        if (CameraManagerProxy.CurrentManager?.GetCameraComponent() is not { } camera)
            yield break;
        var ahead = Space.Look(camera.Object.Forward with { Y = 0 });
        var seen = Vector3.Normalize(Vector3.Transform(way with { Y = 0 }, Quaternion.Inverse(ahead)));
        if (MathF.Abs(seen.X) > Aslant)
            yield return seen.X > 0 ? Key.D : Key.A;
        if (MathF.Abs(seen.Z) > Aslant)
            yield return seen.Z > 0 ? Key.W : Key.S;
    }

    static Key KeyOf(char letter) => letter == '_' ? Key.Space : Enum.Parse<Key>($"{letter}");

    void Hold(IEnumerable<Key> keys)
    {
        var wanted = keys.ToHashSet();
        foreach (var key in held.Except(wanted))
            player.Hold(key, isDown: false);
        foreach (var key in wanted.Except(held))
            player.Hold(key, isDown: true);
        held.Clear();
        held.UnionWith(wanted);
    }
}
