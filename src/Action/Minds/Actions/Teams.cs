using static Qov.BattleManager;
using Team = Qov.TeamManager.TeamType;

namespace Qov.AI;

/// <summary>Which member of a team fights now, counted from 1 as they fall one after another, and how rare he is.</summary>
public sealed partial class PMGetTeamInfo() : MindAction(Work.Once)
{
    [Authored] public Team getType = Team.MyTeam;
    [Authored(Sets = true)] public Var<int> storeTeamMemberIdx = 0;
    [Authored(Sets = true)] public Var<StatueRare> storeRarity = StatueRare.Rare_R;

    protected override void Do()
    {
        if (TeamManager.Instance.GetTeam(getType) is not { } team)
            return;
        storeTeamMemberIdx.Set(Machine, team.GetTeamMemberNum() - team.GetAliveTeamMemberNum() + 1);
        if (team.GetControllerCharacter()?.Status is { } status)
            storeRarity.Set(Machine, status.GetRarity());
    }
}

/// <summary>Between players: lets the member fight whose type is best against the other team's.</summary>
public sealed partial class PMPVPChangeControlCharacter() : MindAction(Work.Frames)
{
    const int PvpColumn = 1;

    /// <summary>Another one in any case.</summary>
    [Authored] public bool forceChange;
    [Authored(Event = true)] public string storeEvent = "";

    public override bool Lasts => true;

    protected override void OnEnter()
    {
        if (BattleManager.Instance.battleMode != BattleManager.BattleMode.PVP)
            Finish();
        else if (Character.Status?.CanPlayerCharacterChange() == true)
            Change();
    }

    protected override void Do() { }

    void Change()
    {
        Finish();
        var others = TeamManager.Instance.GetTeam(Character.IsCharacterSide(CharacterSide.Player) ? Team.EnemyTeam : Team.MyTeam);
        if (others?.GetCurrentTeamControllerCharacter()?.Status is not { } other || Character.MyTeam is not { } team)
            return;
        var (best, most) = (-1, int.MinValue);
        for (int slot = 0; slot < team.GetTeamMemberNum(); slot++)
        {
            if (!team.IsEnableChangeUnit(slot, forceChange: false) || team.GetUnitCharacter(slot) is not { Status: { } status } member
                || forceChange && member == Character)
                continue;
            if (StatueAffinityTable.GetParameter(status.GetStatueType(), other.GetStatueType())?.GetDamagePercent(PvpColumn) is { } percent
                && percent > most)
            {
                best = slot;
                most = percent;
            }
        }
        if (best < 0 || team.GetUnitCharacter(best) == Character)
            Fire(storeEvent);
        else
            BattleManager.Instance.PushEvent(BattleEventType.UnitChangeTrigger, Character, best);
    }
}

/// <summary>Finds the member with the most strength left who could take its place, if he has clearly more.</summary>
public sealed partial class ChooseMember() : MindAction(Work.Once)
{
    /// <summary>By this share of his HP.</summary>
    const float Clearly = 0.15f;

    [Authored(Sets = true)] public Var<int> storeIndex;
    [Authored(Event = true)] public string storeFound = "", storeNobody = "";

    protected override void Do()
    {
        var (best, most) = (-1, Mind.hitPoint + Clearly);
        if (Character.MyTeam is { } team && Character.Status?.CanPlayerCharacterChange() == true)
            for (int slot = 0; slot < team.GetTeamMemberNum(); slot++)
                if (team.IsEnableChangeUnit(slot, forceChange: false) && team.GetUnitCharacter(slot) is { Status: { } status } member
                    && member != Character && status.GetLeftHpRate() > most)
                {
                    best = slot;
                    most = status.GetLeftHpRate();
                }
        storeIndex.Set(Machine, best);
        Fire(best < 0 ? storeNobody : storeFound);
    }
}

/// <summary>Lets another member of its team fight on. A pad has no button for that, and between players all minds push pads.</summary>
public sealed partial class LetMemberFight() : MindAction(Work.Once)
{
    [Authored] public Var<int> index = -1;

    protected override void Do() => BattleManager.Instance.PushEvent(BattleEventType.UnitChangeTrigger, Character, index.In(Machine));
}

/// <summary>What the player's team has in reserve, and whether now is the moment for it.</summary>
public sealed partial class LookAround : MindAction
{
    /// <summary>Metres within which enemies are a crowd.</summary>
    const float Near = 4;

    /// <summary>With less than this share of its HP it spares nothing.</summary>
    const float Need = 0.4f;

    [Authored(Sets = true)] public Var<bool> storeRush = false, storeSupport = false;

    /// <summary>A boss, a crowd or need: worth the strongest skills.</summary>
    [Authored(Sets = true)] public Var<bool> storeWorth = false;

    readonly GameObjectManager.CheckObjectFunc count;
    int enemies;

    public LookAround() : base(Work.Once) => count = Count;

    protected override void Do()
    {
        enemies = 0;
        GameObjectManager.Instance.CheckAllObject(count, GameObjectManager.ObjectType.Normal);
        bool isWorth = enemies > 1 || Mind.hitPoint < Need || Mind.Target?.IsCharacterAttribute(CharacterAttribute.Boss) == true;
        bool isLed = Character.IsPlayerControlMainCharacter; // his opponent in a match has neither
        storeWorth.Set(Machine, isWorth);
        storeRush.Set(Machine, isWorth && isLed && BattleManager.Instance.kivakiModeManager.ModeReadyForBegin);
        storeSupport.Set(Machine, isWorth && isLed && TeamManager.Instance.CanUseSupport());
    }

    bool Count(ObjectHandle handle, QovObject item)
    {
        if (item is CharacterObject { IsMainCharacter: true, Object.ActiveInHierarchy: true } other && other.Side != Character.Side
            && other.Status?.IsDead() != true && DistanceBetween(other, Character) < Near)
            enemies++;
        return true;
    }
}

/// <summary>How many seconds are left of a battle between players.</summary>
public sealed partial class PMGetRestTimeLimit() : MindAction(Work.Once)
{
    [Authored(Sets = true)] public Var<float> storeRestLimitTime;

    protected override void Do() => storeRestLimitTime.Set(Machine, VSBattleManager.Instance.restLimitTimeSec);
}
