namespace Qov;

/// <summary>A statue in a player's box.</summary>
public partial class StatueInfo : BaseStatueInfo
{
    /// <summary>A quick copy. The two share their lists: change only plain fields.</summary>
    public StatueInfo Alike() => (StatueInfo)Twin();

    public int statueuId, newFlg, protectedFlg;

    /// <summary>Above 0 while the statue stands in a team.</summary>
    public int useFlg;

    /// <summary>How often the statue was awakened by another of its kind.</summary>
    public int convergence;

    public AssistAttribute assistAttr;
    public EvolutionFlag evolutionFlg;

    /// <summary>Set once the squares of the growth tree that an evolution needs are open.</summary>
    public OpenEvolutionTreeFlag openEvolutionTreeFlg;

    public int evolutionLevel, evolutionConvergence, evolutionUseGold;
    public List<ItemInfo> evolutionUseItemList = [];
}

/// <summary>What the support list shows of another player's statue.</summary>
public partial class SupportStatueInfo : Record
{
    public string statueId = "";
    public int level, convergence;
}

/// <summary>A statue that assists another one.</summary>
public partial class AssistStatueInfoMini : StatueInfo;

public partial class AssistStatueEquipInfo : AssistStatueInfoMini
{
    /// <summary>The assist slot, from 1; 0 is none.</summary>
    public int seq;

    public override bool IsValid => base.IsValid && seq != 0;

    /// <summary>The assist of the first slot also fights when it is called.</summary>
    public bool IsLeader => seq == 1;
}

public enum AssistAttribute { Common, OnlyAssist }
public enum EvolutionFlag { Disable, Enable }
public enum OpenEvolutionTreeFlag { Disable, Enable }
