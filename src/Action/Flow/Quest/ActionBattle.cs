/*
 * Presents the running quest through IBattle by passing calls on to the quest, battle and pause
 * managers. It keeps no state of its own, so each answer is read afresh. Describe builds its list
 * from the chosen team or from the current area's settings, and both ways go through Described for
 * their text. Without a quest, IsRunning is false, AreaCount is 1 and the enemy list is empty.
 */
using GwSystem.GwHardware;

namespace Qov;

/// <summary>A quest that is fought by hand, for those who don't know which battle it is.</summary>
sealed class ActionBattle : IBattle
{
    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;
    static VorlanQuestManager Manager => VorlanQuestManager.Instance;

    public bool IsRunning => Manager.vorlanQuest is not null;
    public bool IsByHand => true;

    public void StartQuest(bool fromScript) => Manager.StartQuest(fromScript);

    public int AreaIndex => Manager.currentAreaIdx;
    public int AreaCount => Manager.vorlanQuest?.areaInfoList.Count ?? 1;
    public string? Goal => Manager.GetCurrentAreaGoalPurposeText();

    public string? FallenBoss
    {
        get
        {
            // The first wave row with the boss flag names the boss, and his name is given only
            // once he is in the list of the defeated. An area without such a row gives null, as
            // there is no name to return.
            var boss = Manager.GetCurrentAreaInfo()?.waveList.Find(static row => row.bossFlag == BoolType.True)?.enemyStatueInfo;
            return BattleManager.Instance.defeatStatueList.Exists(fallen => fallen.statueId == boss?.statueId) ? boss?.name : null;
        }
    }

    public bool IsTimeStopped => BattleManager.Instance?.timeStopManager.TimeStopRunning == true;

    public List<(BaseStatueInfo, string)> Describe(CharacterSide side) => side == CharacterSide.Player ? Players() : Enemies();

    /// <summary>With the one whom a friend has lent.</summary>
    static List<(BaseStatueInfo, string)> Players()
    {
        var told = new List<(BaseStatueInfo, string)>();
        foreach (var role in GameConst.TeamMemberRoleList)
            if (Quest.selectedTeamInfo?.GetStatueSetting(role) is { IsExistsStatue: true, statueInfo: { } statue } setting)
                told.Add(Described(statue, setting.equipMindList));
        // The lent one is described without minds, so his text rests on his own natures and
        // abilities.
        if (Quest.selectedSupportMemberInfo?.statueInfo is { IsValid: true } support)
            told.Add(Described(support, []));
        return told;
    }

    /// <summary>Each kind once; who is of another nature is another kind.</summary>
    static List<(BaseStatueInfo, string)> Enemies()
    {
        var area = Manager.vorlanQuest?.areaInfoList.ElementAtOrDefault(Manager.currentAreaIdx);
        var enemies = area?.areaSettingList.Select(static setting => setting.enemyStatueInfo as BaseStatueInfo) ?? [];
        // The nature ids are joined into text because lists would compare by reference. Natures 3
        // and 5 give "3 5", so a second statue with the same id and natures is dropped, while one
        // with "5 3" stays as a kind of its own.
        return [.. enemies.OfType<BaseStatueInfo>().Where(static statue => statue.IsValid)
            .DistinctBy(static statue => (statue.statueId, string.Join(' ', statue.characteristicList.Select(static nature => nature.id))))
            .Select(static statue => Described(statue, []))];
    }

    /// <summary>What he is by nature, and what he can do for himself.</summary>
    static (BaseStatueInfo, string) Described(BaseStatueInfo statue, IEnumerable<MindInfo> minds)
    {
        var natures = CharacteristicTable.EquipMindAffectList(CharacteristicTable.GetAffectList(statue.characteristicList), minds);
        var texts = statue.abilityList.Select(static ability =>
            AffectTextUtil.CreateAffectText(ability.AbilityParamList, ability.AbilityLevel));
        texts = texts.Prepend(CharacteristicPartUI.CreateExecutionText(natures));
        // Empty texts are dropped before the joining so that they leave no blank lines, and if
        // none is left the fixed text stands in.
        string all = string.Join("\n", texts.Where(static text => text.Length > 0));
        return (statue, all.Length > 0 ? all : TextManager.Instance.GetString("DTbattleText_MES_012"));
    }

    public void ShowMap(bool show) => PauseManager.Instance.ActiveMapRoot(show);
    public void ShowCharacters(bool show) => PauseManager.Instance.ActiveCharacterRoot(show);

    public void Pause() => PauseManager.Instance.RegistPauseType(PauseManager.PauseType.BattleMenuPause);

    public void Resume()
    {
        // Has to name the same pause type as Pause, or the battle stays held.
        PauseManager.Instance.ReleasePauseType(PauseManager.PauseType.BattleMenuPause);
        HardwareSettings.ScreenSleep(BattleManager.Instance.AutoMode); // the menu's load has given that back
    }

    public void OnOptionsChanged() => BattleManager.Instance.PushEvent(BattleManager.BattleEventType.SystemOptionChanged);
    public void GiveUp() => Manager.Retire();

    public void Answer(bool goesOn)
    {
        if (goesOn)
            Manager.Continue();
        else
            Manager.Retire();
    }
}
