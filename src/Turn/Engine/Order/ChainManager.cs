using System.Text.Json.Serialization;

namespace Qov.dtbattle;

/// <summary>Players who act one after the other form a chain, and the longer it is, the harder they hit.</summary>
public sealed class ChainManager
{
    internal BattleManager battle = null!;

    /// <summary>Who acted, in order; one may stand there more than once.</summary>
    public List<ObjectHandle> chainCharaList { get; set; } = new(64);

    [JsonIgnore]
    public bool IsChain => chainCharaList.Count > 1;

    [JsonIgnore]
    public int ChainNum => Math.Max(chainCharaList.Count - 1, 0);

    /// <param name="countered">An enemy whose attack was answered doesn't break the chain, a player's does.</param>
    public void UpdateChain(ObjectHandle turnCharaHandle, TeamType turnCharaTeamType, bool countered)
    {
        if (turnCharaTeamType == (countered ? TeamType.Enemy : TeamType.Player))
            chainCharaList.Add(turnCharaHandle);
        else
            chainCharaList.Clear();
        battle.battleLogManager.AddLog(BattleLogType.Chain, turnCharaHandle, default, ChainNum);
    }

    public float GetChainRate(out bool isOverrideChainRate)
    {
        isOverrideChainRate = false;
        if (battle.DamageParam is not { } param)
            return 1;
        double rate = 1 + ChainNum switch
        {
            0 => 0,
            1 => param.chain1Rate,
            2 => param.chain2Rate,
            3 => param.chain3Rate,
            4 => param.chain4Rate,
            _ => param.chain5Rate,
        } / 100d;
        if (GetOnAffectChainRate(out double resultChainRate))
        {
            rate = resultChainRate;
            isOverrideChainRate = true;
        }
        return (float)(Math.Truncate(rate * 100) / 100);
    }

    /// <summary>The best rate that somebody in front gives to the team, whatever the chain's length.</summary>
    public bool GetOnAffectChainRate(out double resultChainRate)
    {
        resultChainRate = 0;
        if (!IsChain || battle.Blackboard.GetMyTeamList(GetLastChainChara()) is not { } team)
            return false;
        bool found = false;
        foreach (var character in team)
            if (character.IsFront && character.Affects.GetAffectChainRate(out double rate))
            {
                found = true;
                resultChainRate = Math.Max(resultChainRate, rate + 1);
            }
        return found;
    }

    public ObjectHandle GetLastChainChara() => chainCharaList.Count > 0 ? chainCharaList[^1] : default;

    public void Clear() => chainCharaList.Clear();

    public void Load(ChainManager chainManager, Func<ObjectHandle, ObjectHandle> changeObjHandleFunc)
    {
        Clear();
        foreach (var handle in chainManager.chainCharaList)
            chainCharaList.Add(changeObjHandleFunc(handle));
    }
}
