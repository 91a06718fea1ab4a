namespace Qov.dtbattle;

/// <summary>Who gave a buff: a skill, an effect, or the game itself.</summary>
public enum DTBuffSourceType { None, Category, Affect, System }

/// <summary>A state that lasts some turns of its owner, with an icon; what it does is one effect for each of its stacks.</summary>
public sealed class CharacterAffectBuff(dtBuff buff, int uniqueId, int turns, DTBuffSourceType sourceType, ObjectHandle sourceHandle,
    bool selfBuff, bool fromAssistStatue)
{
    public dtBuff Buff => buff;
    public HashString buffId { get; } = HashString.Create(buff.dtBuffId);
    public int buffUniqueId => uniqueId;
    public int turns { get; } = turns;
    public DTBuffSourceType sourceType { get; } = sourceType;
    public ObjectHandle sourceHandle { get; } = sourceHandle;

    /// <summary>The owner gave it to himself.</summary>
    public bool SelfBuff => selfBuff;
    public bool FromAssistStatue => fromAssistStatue;
    public HashString IconName => HashString.Create(buff.icon);
    public string ShortExplainTextLabel => buff.dtBuffText;

    /// <summary>What the buff makes its owner play; invalid for nothing.</summary>
    public HashString actionId => HashString.Create(dtSkillDataTable.GetBuffEffData(buff.buffEffectId)?.action);

    /// <summary>The turns that have passed. The turn in which somebody gave it to himself doesn't count.</summary>
    public int DurationTurns { get; set; } = selfBuff || fromAssistStatue ? GameConst.DTBuffDurationInitialValue : 0;

    public bool IsDelete { get; set; }
    public bool ThisTurn { get; set; } = true;
    public int MaxStackNum => Math.Max(1, buff.maxStackNum);
    public int CurrentStackNum { get; set => field = Math.Min(value, MaxStackNum); } = 1;
    public int StockTurns => Math.Max(0, turns - Math.Max(DurationTurns, 0));
    public bool IsDeleteThisTurn => DurationTurns + 1 >= turns;

    bool IsPerpetual => GameConst.IsPerpetualDTBuff(buffId);

    public void UpdateBinigingPhase() =>
        IsDelete |= buff.eraceTiming == DTBuffEraceTiming.TURN_BEGINING && !IsPerpetual && !ThisTurn && StockTurns <= 1;

    public void UpdateBuffDuration(int turnCount)
    {
        if (IsPerpetual)
            return;
        DurationTurns += turnCount;
        IsDelete |= DurationTurns >= turns;
    }

    public bool AddThisTurn(bool isTurnEnd) =>
        ThisTurn && DurationTurns == ((selfBuff || fromAssistStatue) && !isTurnEnd ? GameConst.DTBuffDurationInitialValue : 0);

    CharacterAffectBuff? shown;

    /// <summary>As the presentation shows it later, when the buff itself has aged: one that each call brings up to date.</summary>
    public CharacterAffectBuff Snapshot()
    {
        shown ??= new(buff, uniqueId, turns, sourceType, sourceHandle, selfBuff, fromAssistStatue);
        shown.ThisTurn = ThisTurn;
        shown.DurationTurns = DurationTurns;
        return shown;
    }
}
