namespace Qov.dtbattle;

/// <summary>Who gave a buff: a skill, an effect, or the game itself.</summary>
public enum DTBuffSourceType { None, Category, Affect, System }

/// <summary>A state that lasts some turns of its owner, with an icon; what it does is one effect for each of its stacks.</summary>
public sealed class CharacterAffectBuff
{
    public dtBuff Buff { get; private set; } = null!;
    public HashString buffId { get; private set; }
    public int buffUniqueId { get; private set; }
    public int turns { get; private set; }
    public DTBuffSourceType sourceType { get; private set; }
    public ObjectHandle sourceHandle { get; private set; }

    /// <summary>The owner gave it to himself.</summary>
    public bool SelfBuff { get; private set; }
    public bool FromAssistStatue { get; private set; }
    public HashString IconName => HashString.Create(Buff.icon);
    public string ShortExplainTextLabel => Buff.dtBuffText;

    /// <summary>What the buff makes its owner play; invalid for nothing.</summary>
    public HashString actionId => HashString.Create(dtSkillDataTable.GetBuffEffData(Buff.buffEffectId)?.action);

    /// <summary>The turns that have passed. The turn in which somebody gave it to himself doesn't count.</summary>
    public int DurationTurns { get; set; }

    public bool IsDelete { get; set; }
    public bool ThisTurn { get; set; }
    public int MaxStackNum => Math.Max(1, Buff.maxStackNum);
    public int CurrentStackNum { get; set => field = Math.Min(value, MaxStackNum); }
    public int StockTurns => Math.Max(0, turns - Math.Max(DurationTurns, 0));
    public bool IsDeleteThisTurn => DurationTurns + 1 >= turns;

    /// <summary>One that has gone serves again: nothing of its last use may stay.</summary>
    public void Begin(dtBuff buff, int uniqueId, int turns, DTBuffSourceType sourceType, ObjectHandle sourceHandle, bool selfBuff,
        bool fromAssistStatue)
    {
        Buff = buff;
        buffId = HashString.Create(buff.dtBuffId);
        buffUniqueId = uniqueId;
        this.turns = turns;
        this.sourceType = sourceType;
        this.sourceHandle = sourceHandle;
        SelfBuff = selfBuff;
        FromAssistStatue = fromAssistStatue;
        DurationTurns = selfBuff || fromAssistStatue ? GameConst.DTBuffDurationInitialValue : 0;
        IsDelete = false;
        ThisTurn = true;
        CurrentStackNum = 1;
    }

    bool IsPerpetual => GameConst.IsPerpetualDTBuff(buffId);

    public void UpdateBinigingPhase() =>
        IsDelete |= Buff.eraceTiming == DTBuffEraceTiming.TURN_BEGINING && !IsPerpetual && !ThisTurn && StockTurns <= 1;

    public void UpdateBuffDuration(int turnCount)
    {
        if (IsPerpetual)
            return;
        DurationTurns += turnCount;
        IsDelete |= DurationTurns >= turns;
    }

    public bool AddThisTurn(bool isTurnEnd) =>
        ThisTurn && DurationTurns == ((SelfBuff || FromAssistStatue) && !isTurnEnd ? GameConst.DTBuffDurationInitialValue : 0);

    CharacterAffectBuff? shown;

    /// <summary>With what <see cref="Snapshot"/> gives.</summary>
    public static CharacterAffectBuff Create() => new() { shown = new() };

    /// <summary>As the presentation shows it later, when the buff itself has aged: one that each call brings up to date.</summary>
    public CharacterAffectBuff Snapshot()
    {
        shown!.Begin(Buff, buffUniqueId, turns, sourceType, sourceHandle, SelfBuff, FromAssistStatue);
        shown.ThisTurn = ThisTurn;
        shown.DurationTurns = DurationTurns;
        return shown;
    }
}
