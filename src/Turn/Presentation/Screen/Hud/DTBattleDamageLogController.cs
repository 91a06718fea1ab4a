/*
 * Builds one line of text for each battle member while a battle exists, and none otherwise. Lines
 * flattens the logged turns into one list, then passes Describe each character with the entries
 * that target him; a member without a character is skipped.
 */
using GwSystem.GwUtil;

namespace Qov.dtbattle;

/// <summary>F8 in a battle of turns: how everybody is, what works on him, and what the last two turns have done to him.</summary>
public sealed partial class DTBattleDamageLogController : DeveloperList
{
    protected override Key Key => Key.F8;

    protected override IEnumerable<string> Lines
    {
        get
        {
            if (BattleProxy.BattleManager is not { } battle)
                yield break;
            // Flattened once into a list, because every member filters the same entries again.
            var log = battle.battleLogManager.battleLog.valueList.SelectMany(static turn => turn.battleLogList).ToList();
            foreach (var member in battle.teamManager.Members())
                if (battle.GetCharacter(member.handle) is { } character)
                    yield return Describe(character, log.Where(entry => entry.targetHandle == member.handle));
        }
    }

    static string Describe(Character character, IEnumerable<BattleLog> log)
    {
        var status = character.Status;
        var buffs = character.Affects.GetBuffList().Select(static buff => $"{buff.Buff.dtBuffId}:{buff.StockTurns}");
        // Healing is not negated, so the type's name before the value tells gain from loss.
        var felt = log.Where(static entry => entry.logType is BattleLogType.Damage or BattleLogType.Recovery)
            .Select(static entry => $"{entry.logType} {entry.value}");
        return $"{character.StatueId}  hp {status.Hp}/{status.MaxHp}  atk {status.Offense}  def {status.Defense}  speed {status.Speed}"
            + $"   {string.Join(' ', buffs)}   {string.Join(", ", felt)}";
    }
}
