using GwSystem.GwObject;
using Qov.Engine;

namespace Qov.Desktop;

/// <summary>Watches an action battle: who comes, who strikes whom down, and how the team does.</summary>
sealed class ActionWatch(Player player, Options options, Action<string>? save) : FightWatch(player, options, save)
{
    readonly HashSet<ObjectHandle> known = [];

    /// <summary>The team fights by itself, and the result is read.</summary>
    static string[] Tapped => BattleManager.Instance.AutoMode ? ["resultEndButton"] : ["autoButton"];

    int area = -1;
    long hp;

    static VorlanQuestManager Quests => VorlanQuestManager.Instance;

    protected override void Begin(Fight fight) => fight.UntilActs();

    protected override string? Look()
    {
        if (Quests.state == BattleSceneState.Stop) // the result was read
            return Won;
        if (Tapped.FirstOrDefault(Player.CanTap) is { } button)
            Player.Tap(button);
        if (Quests.state == BattleSceneState.Continue)
            return Lost;
        if (Quests.state != BattleSceneState.Run)
            return null;
        if (Quests.currentAreaIdx != area)
        {
            area = Quests.currentAreaIdx;
            Tell($"area {area + 1} of {Quests.vorlanQuest!.areaInfoList.Count}");
        }
        long left = 0;
        GameObjectManager.Instance.CheckAllObject((handle, item) =>
        {
            if (item is CharacterObject { IsMainCharacter: true } character)
                Look(handle, character);
            left += item.Status?.GetHp() ?? 0;
            return true;
        }, GameObjectManager.ObjectType.Normal);
        if (left != hp)
            GoesOn(); // a boss bears much
        hp = left;
        return null;
    }

    void Look(ObjectHandle handle, CharacterObject character)
    {
        if (character.Side == CharacterSide.Enemy && known.Add(handle))
            Tell($"{character.ModelId} comes in");
        if (character.Status?.IsDead() == true && Fallen.Add(handle))
            Tell($"{character.ModelId} falls   {Team}");
    }

    /// <summary>How much each of them still bears.</summary>
    static string Team =>
        string.Join(' ', (TeamManager.Instance.GetManageCharacterList() ?? []).Select(static unit => unit.Character?.Status?.GetHp()));
}
