using Qov.dtbattle;

namespace Qov;

/// <summary>What stories do to the running battle, of either kind. Without one nothing happens.</summary>
public static class ScriptedBattle
{
    /// <summary>How many of his turns somebody keeps what a story has given him.</summary>
    const int TurnsOfGift = 3;

    static dtbattle.BattleManager? Turns => BattleProxy.BattleManager;

    static IEnumerable<dtbattle.Character> Players => Turns is not { } battle ? []
        : battle.teamManager.Members(dtbattle.TeamType.Player).Select(member => battle.GetCharacter(member.handle))
            .OfType<dtbattle.Character>();

    public static void ShowMap(bool show)
    {
        if (Turns is { } battle)
            battle.ShowHud(show ? BattleUIEventType.ShowMap : BattleUIEventType.HideMap);
        else
            PauseManager.Instance.ActiveMapRoot(show);
    }

    public static void ShowCharacters(bool show)
    {
        if (Turns is { } battle)
        {
            battle.Show(show ? CharacterProxyEventType.ShowCharaRoot : CharacterProxyEventType.HideCharaRoot, default(EventMessageData));
            battle.ShowHud(show ? BattleUIEventType.ShowActionObj : BattleUIEventType.HideActionObj);
        }
        else
            PauseManager.Instance.ActiveCharacterRoot(show);
    }

    // Only battles of turns have these

    /// <param name="percent">Of the full gauge.</param>
    public static void SetReversalGauge(int percent) => Turns?.reversalManager.SetDirectGauge(percent);

    /// <summary>Who has 100 acts next.</summary>
    public static void SetPlayerGauges(int value)
    {
        foreach (var player in Players)
            Turns!.actionGaugeManager.SetGaugeValue(player.Handle, value);
    }

    public static void BuffPlayers(string buffId)
    {
        foreach (var player in buffId == "" ? [] : Players)
            player.Affects.SetBuff(HashString.Hash(buffId), new(default, TurnsOfGift, DTBuffSourceType.None));
    }

    /// <param name="uses">How often it works.</param>
    public static void AffectPlayers(string affectId, int uses)
    {
        foreach (var player in affectId == "" ? [] : Players)
            player.Affects.AddSkillAffect(affectId, new int[GameConst.AffectParamCount], uses, durationTurns: -1);
    }
}
