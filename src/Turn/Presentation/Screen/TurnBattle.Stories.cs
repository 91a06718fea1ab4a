/*
 * Lets stories act on the running battle from outside: they show or hide its map and characters,
 * set gauges, and give buffs or affects to the player's side. Each call looks up the current
 * battle afresh and does nothing if there is none.
 */
namespace Qov.dtbattle;

// What stories do to it.
sealed partial class TurnBattle
{
    /// <summary>How many of his turns somebody keeps what a story has given him.</summary>
    const int TurnsOfGift = 3;

    /// <summary>
    /// OfType drops members for whom GetCharacter gives null, so the loops below need no check of
    /// their own.
    /// </summary>
    static IEnumerable<Character> Players => Battle is not { } battle ? []
        : battle.teamManager.Members(TeamType.Player).Select(member => battle.GetCharacter(member.handle)).OfType<Character>();

    public void ShowMap(bool show) => Battle?.ShowHud(show ? BattleUIEventType.ShowMap : BattleUIEventType.HideMap);

    public void ShowCharacters(bool show)
    {
        Battle?.Show(show ? CharacterProxyEventType.ShowCharaRoot : CharacterProxyEventType.HideCharaRoot, default(EventMessageData));
        Battle?.ShowHud(show ? BattleUIEventType.ShowActionObj : BattleUIEventType.HideActionObj);
    }

    public void SetReversalGauge(int percent) => Battle?.reversalManager.SetDirectGauge(percent);

    public void SetPlayerGauges(int value)
    {
        foreach (var player in Players)
            Battle!.actionGaugeManager.SetGaugeValue(player.Handle, value);
    }

    public void BuffPlayers(string buffId)
    {
        // An empty id means no gift: the loop then runs over nobody, and the id is never hashed.
        foreach (var player in buffId == "" ? [] : Players)
            player.Affects.SetBuff(HashString.Hash(buffId), new(default, TurnsOfGift, DTBuffSourceType.None));
    }

    public void AffectPlayers(string affectId, int uses)
    {
        foreach (var player in affectId == "" ? [] : Players)
            player.Affects.AddSkillAffect(affectId, new int[GameConst.AffectParamCount], uses, durationTurns: -1);
    }
}
