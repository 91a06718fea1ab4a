namespace Qov;

/// <summary>The slots in which statues carry minds, and what opens the next one.</summary>
public partial class MindSeqInfo : Record
{
    public List<SeqInfo> seqInfoList = [];
    public MindUnlockInfo? unlockInfo;

    public SeqInfo? GetSeqInfo(int in_MindSeq) => seqInfoList.Find(slot => slot.seq == in_MindSeq);
    public int GetUnlockNum() => Math.Min(seqInfoList.Count(slot => slot.IsOpen), MindFit.Slots);
}

public partial class SeqInfo : Record
{
    public int seq, openFlg, goldenFlameFlg, onlySkillFlg;

    public bool IsOpen => openFlg == 1;

    public MindSeqType GetMidnSeqType() => MindFit.KindOf(seq);
}

public partial class MindUnlockInfo : Record
{
    /// <summary>The player rank that it takes.</summary>
    public int openRank;

    /// <summary>The materials that it takes, and those that the player has.</summary>
    public List<MindMaterialInfo> openMaterialList = [], itemList = [];

    public bool IsValid => openRank > 0 && openMaterialList.Count > 0;
}

public partial class MindMaterialInfo : Record
{
    public int itemId;
    public string name = "", icon = "";
    public int bg, flame, count;
}

public enum MindSeqType { Invalid, GoldenFrame, SkillFrame, SpSkillFrame, SubFrame }
