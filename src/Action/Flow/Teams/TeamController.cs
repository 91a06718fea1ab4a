namespace Qov;

/// <summary>
/// One team: up to three members of whom one is in play, a friend's statue that can be called once, and an assist.
/// </summary>
/// <param name="isControlTeam">The player leads it: whoever is in play gets his pad and the camera.</param>
public partial class TeamController(bool isControlTeam)
{
    /// <summary>Stand for the support and the assist where a place in the team is asked for.</summary>
    public const int SupportSlotIdx = 99, AssistSlotIdx = 100;

    readonly List<TeamUnitInfo> manageUnitList = [];
    readonly ListDictionary<TeamUnitInfo.MemberType, BaseUsableTeamUnitInfo> usableTeamUnitTable = new();

    /// <summary>Members in the order in which the HUD shows them: who is in play, the living, the dead.</summary>
    readonly List<int> uiSlotList = [];

    int useCharaIdx, aliveTeamMemberNum;

    /// <summary>Who is in play: a member, the support or the assist.</summary>
    TeamUnitInfo? useTeamUnitInfo;

    public bool isControlTeam { get; } = isControlTeam;

    public virtual void Init() => BattleManager.Instance.RegistBattleEvent(BattleEventCallback);

    public virtual void Destroy() => BattleManager.Instance.RemoveBattleEvent(BattleEventCallback);

    public virtual void Clear()
    {
        manageUnitList.Clear();
        usableTeamUnitTable.Clear();
        uiSlotList.Clear();
        useTeamUnitInfo = null;
        useCharaIdx = aliveTeamMemberNum = 0;
    }

    public virtual void Update()
    {
        UpdateAliveTeamMemberNum();
        foreach (var unit in manageUnitList)
            unit.Update();
        foreach (var unit in usableTeamUnitTable.valueList)
            unit.Update();
    }

    // Its units

    public void AddManageCharacter(TeamUnitInfo.MemberType memberType, ObjectHandle handle)
    {
        switch (memberType)
        {
            case TeamUnitInfo.MemberType.Support:
                usableTeamUnitTable[memberType] = new SupportTeamUnitInfo(handle);
                break;
            case TeamUnitInfo.MemberType.Assist:
                usableTeamUnitTable[memberType] = new AssistTeamUnitInfo(handle);
                break;
            default:
                if (!handle.Valid || !manageUnitList.Exists(unit => unit.objHandle == handle))
                    manageUnitList.Add(new(memberType, handle));
                break;
        }
    }

    /// <summary>Whoever is in play stays so.</summary>
    public void RemoveManageCharacter(TeamUnitInfo.MemberType memberType, ObjectHandle handle)
    {
        if (memberType != TeamUnitInfo.MemberType.Team)
        {
            usableTeamUnitTable.Remove(memberType);
            return;
        }
        int slot = handle.Valid ? manageUnitList.FindIndex(unit => unit.objHandle == handle) : -1;
        if (slot < 0)
            return;
        manageUnitList.RemoveAt(slot);
        if (slot < useCharaIdx)
            useCharaIdx--;
    }

    public IReadOnlyList<TeamUnitInfo> GetManageCharacterList() => manageUnitList;
    public IReadOnlyList<int> GetUISlotList() => uiSlotList;
    public int GetTeamMemberNum() => manageUnitList.Count;
    public int GetCurrentTeamControllerSlotIdx() => useCharaIdx;
    public TeamUnitInfo? GetControllerTeamUnitInfo() => useTeamUnitInfo;
    public BaseUsableTeamUnitInfo? GetUsableTeamUnitInfo(TeamUnitInfo.MemberType memberType) =>
        usableTeamUnitTable.TryGetValue(memberType, out var unit) ? unit : null;

    public bool IsTeamMember(ObjectHandle handle) => Has(manageUnitList, handle) || Has(usableTeamUnitTable.valueList, handle);

    /// <summary>It is asked many times a frame: nothing is made for it.</summary>
    static bool Has<T>(List<T> units, ObjectHandle handle) where T : TeamUnitInfo
    {
        foreach (var unit in units)
            if (unit.objHandle == handle)
                return true;
        return false;
    }

    public int GetAliveTeamMemberNum(bool forceUpdate = false)
    {
        if (forceUpdate)
            UpdateAliveTeamMemberNum();
        return aliveTeamMemberNum;
    }

    void UpdateAliveTeamMemberNum()
    {
        aliveTeamMemberNum = 0;
        foreach (var unit in manageUnitList)
            if (!unit.IsDead)
                aliveTeamMemberNum++;
    }

    public TeamUnitInfo? GetTeamUnitInfo(int idx) => idx switch
    {
        SupportSlotIdx => GetUsableTeamUnitInfo(TeamUnitInfo.MemberType.Support),
        AssistSlotIdx => GetUsableTeamUnitInfo(TeamUnitInfo.MemberType.Assist),
        _ => idx >= 0 && idx < manageUnitList.Count ? manageUnitList[idx] : null,
    };

    public TeamUnitInfo? GetTeamUnitInfo(ObjectHandle handle) => manageUnitList.Find(unit => unit.objHandle == handle)
        ?? GetTeamUnitInfo(SupportSlotIdx) ?? GetTeamUnitInfo(AssistSlotIdx);

    public ObjectHandle GetUnitObjectHandle(int idx) => idx >= 0 && idx < manageUnitList.Count ? manageUnitList[idx].objHandle : default;
    public CharacterObject? GetUnitCharacter(int idx) => GetTeamUnitInfo(idx)?.Character;

    /// <summary>The member whose turn it is, also while he has called somebody in.</summary>
    public CharacterObject? GetCurrentTeamControllerCharacter() => GetUnitCharacter(useCharaIdx);

    /// <summary>Who is in play: the one who was called in, while he acts.</summary>
    public CharacterObject? GetControllerCharacter() => useTeamUnitInfo?.Character;
    public ObjectHandle GetControllerCharacterHandle() => useTeamUnitInfo?.objHandle ?? default;

    public int ChangeUIIdxToSlotIdx(int uiIdx) =>
        uiIdx is >= 0 and < GameConst.TeamMemberMaxNum && uiIdx < uiSlotList.Count ? uiSlotList[uiIdx] : -1;

    public long GetTeamSumHp()
    {
        long sum = 0; // in each frame
        foreach (var unit in manageUnitList)
            sum += unit.Character?.Status?.GetHp() ?? 0;
        return sum;
    }

    public void ResetIntervalForAllTeamUnitInfo() => ExecAllTeamUnit(static unit => unit.ResetIntervalTime());

    // For each of them

    public void ExecTeamMember(Action<CharacterObject> action) => Exec(manageUnitList, action);
    public void ExecUsableTeamMember(Action<CharacterObject> action) => Exec(usableTeamUnitTable.valueList, action);

    public void ExecAllTeamMember(Action<CharacterObject> action)
    {
        ExecTeamMember(action);
        ExecUsableTeamMember(action);
    }

    void ExecAllTeamUnit(Action<TeamUnitInfo> action)
    {
        manageUnitList.ForEach(action);
        usableTeamUnitTable.valueList.ForEach(action);
    }

    static void Exec<T>(List<T> units, Action<CharacterObject> action) where T : TeamUnitInfo
    {
        foreach (var unit in units)
            if (unit.Character is { } character)
                action(character);
    }
}

/// <summary>The player's team in a quest: when somebody has fallen for good, the next one steps in.</summary>
public sealed class VorlanTeamController(bool isControlTeam) : TeamController(isControlTeam)
{
    public override void Update()
    {
        base.Update();
        if (GetAliveTeamMemberNum() > 0 && GetControllerCharacter()?.Status?.IsRetired() == true)
            ChangeNextControlUnit();
    }
}
