namespace Qov.dtbattle;

public sealed partial class CharacterAffectGroup
{
    /// <summary>The owner's turn comes: some buffs end before it.</summary>
    public void OnTurnPrepare()
    {
        foreach (var buff in buffs)
            buff.UpdateBinigingPhase();
        RemoveEnded();
        CreatePlayBuffData();
    }

    public void OnTurnBegin()
    {
        playBuffs.Clear();
        foreach (var buff in buffs)
            if (buff.FromAssistStatue && buff.AddThisTurn(false))
                buff.DurationTurns = 0;
        UpdateAffect(isBattleLoad: false);
    }

    public void OnTurnEnd()
    {
        CreatePlayBuffData();
        foreach (var same in affectList.valueList)
        {
            foreach (var affect in same)
                affect.UpdateAffectDuration(1);
            for (int i = same.Count - 1; i >= 0; i--)
                if (same[i].IsDelete)
                    RemoveAt(same, i);
        }
        foreach (var buff in buffs)
            if ((buff.SelfBuff || buff.FromAssistStatue) && buff.AddThisTurn(false))
                buff.DurationTurns = 0; // the turn in which it was given
            else
                buff.UpdateBuffDuration(1);
        RemoveEnded();
        UpdateAffect(isBattleLoad: false);
    }

    void RemoveEnded()
    {
        for (int i = 0; i < buffs.Count;)
            if (buffs[i] is { IsDelete: true, Buff.affectID.Length: > 0 } ended)
                Remove(ended);
            else
                i++;
    }

    /// <param name="conditions">Asks only those that depend on one of these; none for all.</param>
    public void UpdateAffect(bool isBattleLoad, ReadOnlySpan<AffectCondition> conditions = default)
    {
        foreach (var same in affectList.valueList)
            foreach (var affect in same)
                if (conditions.IsEmpty || conditions.Contains(affect.Param.condition))
                    affect.UpdateAffectCondition(this, isBattleLoad);
        UpdateAmpliAffect();
        CalcAffect();
    }

    /// <summary>It serves again, unless others count with it.</summary>
    void RemoveAt(List<CharacterAffect> same, int place)
    {
        if (!same[place].IsAmpliAffect)
            LetGo(same[place]);
        same.RemoveAt(place);
    }

    /// <summary>The turn has been shown: what was given in it is from now on as old as the rest, and what has gone serves again.</summary>
    public void UpdateBuffState()
    {
        ForgetGone();
        foreach (var buff in goneBuffs)
            idleBuffs.Push(buff);
        goneBuffs.Clear();
        foreach (var buff in buffs)
        {
            buff.ThisTurn = false;
            buff.DurationTurns = Math.Max(buff.DurationTurns, 0);
        }
        playBuffs.Clear();
    }

    public void CreatePlayBuffData()
    {
        playBuffs.Clear();
        foreach (var buff in buffs)
            playBuffs.Add(buff.Snapshot());
    }
}
