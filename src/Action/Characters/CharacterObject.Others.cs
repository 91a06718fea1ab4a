using System.Numerics;

namespace Qov;

// Those whom it fights beside.
public partial class CharacterObject
{
    public CharacterObject? PairCharacter { get => field.Exists() ? field : null; set; }
    public bool IsPairCharacter(QovObject? other) => other is not null && PairCharacter == other;
    public bool IsPairCharacter(ObjectHandle handle) => handle.Valid && PairCharacter?.Handle == handle;

    /// <summary>Farther away than this from the other one it can't stay; 0 for no limit.</summary>
    public float PairCharacterDistanceLimit { get; private set; }

    /// <summary>The other one is the figure beside it, and lives with it.</summary>
    public void FightWith(CharacterObject sub)
    {
        PairCharacter = sub;
        sub.PairCharacter = this;
        sub.Attribute |= CharacterAttribute.Sub;
        status.ShareLifeWith(sub.status);
    }

    /// <summary>The figure beside a main character goes out when it is led too far away.</summary>
    void CheckPairDistance()
    {
        if (IsMainCharacter || !Visible || PairCharacterDistanceLimit <= 0 || PairCharacter is not { } main)
            return;
        float limit = MathF.Max(PairCharacterDistanceLimit, GetCurrentActionSkillSlot(out var slot) ? status.GetSkillRange(slot) : 0);
        if (Vector3.Distance(Position, main.Position) <= limit)
            return;
        SetVisibility(false);
        ActionController?.RequestChangeActionSet(new(GameConst.BattleIdleActionName, GameConst.BattleIdleInvisibledEntryId,
            (int)ActionSetPriority.PairCharaOutOfRange));
    }

    /// <summary>Those who still stand against it.</summary>
    public int CountEnemies()
    {
        var info = BattleManager.Instance.battleInfo;
        return Standing(Side == CharacterSide.Enemy ? info.teamList : info.enemyList);
    }

    static int Standing(List<ObjectHandle> side)
    {
        int count = 0;
        foreach (var handle in side)
            if (GameObjectManager.Instance.GetObject<CharacterObject>(handle) is { IsMainCharacter: true, Status: { } other }
                && !other.IsDead())
                count++;
        return count;
    }

    /// <summary>Members of its team, itself among them, who are of its type.</summary>
    public int CountAlike()
    {
        int count = 0;
        for (int i = 0; i < MyTeam?.GetTeamMemberNum(); i++)
            if (MyTeam.GetUnitCharacter(i)?.Status is { } member && member.GetStatueType() == status.GetStatueType())
                count++;
        return count;
    }

    /// <summary>All others of its team have fallen. A quest's enemies are no team: of them, whoever stands there alone.</summary>
    public bool IsSolitary => !status.IsDead() && (MyTeam is { } team ? team.GetAliveTeamMemberNum() == 1
        : Side == CharacterSide.Enemy && Standing(BattleManager.Instance.battleInfo.enemyList) == 1);
}
