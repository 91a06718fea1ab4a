using GwSystem.GwUI;
using Qov.dtbattle;

namespace Qov;

/// <summary>Who fights on both sides, and what makes each of them stronger or weaker now.</summary>
public partial class BattleStatueAttributeUIController : Component
{
    [Authored(Plays = "In>Open Out>End")] public Animator animator;
    [Authored] BaseImgButtonCallbackEvent backButton;
    [Authored] BattlePauseStatueAttributeUIController myTeamAttributeUIController, enemyAttributeUIController;

    static VorlanQuestSceneManager Quest => VorlanQuestSceneManager.Instance;

    protected override void OnFirstFrame() => this.On(backButton, () => animator.SetTrigger("Out"));

    public void Open()
    {
        var battle = BattleProxy.BattleManager;
        myTeamAttributeUIController.Setup(battle is null ? Players() : Fighters(battle, dtbattle.TeamType.Player));
        enemyAttributeUIController.Setup(battle is null ? Enemies() : Fighters(battle, dtbattle.TeamType.Enemy));
        animator.SetTrigger("In");
    }

    /// <summary>An enemy who hides behind the others isn't told.</summary>
    static List<(BaseStatueInfo, string)> Fighters(dtbattle.BattleManager battle, dtbattle.TeamType team)
    {
        var told = new List<(BaseStatueInfo, string)>();
        foreach (var member in battle.teamManager.Members(team))
            if (member is not { enemyInfo.hideEnemyInfo: BoolType.True, IsFront: false }
                && battle.GetCharacter(member.handle) is { } fighter)
                told.Add((member.statueInfo, fighter.IsDead ? TextManager.Instance.GetString("Battle_Fallen")
                    : TextConvertUtil.GetBuffTexts(fighter.Affects)));
        return told;
    }

    /// <summary>With the one whom a friend has lent.</summary>
    static List<(BaseStatueInfo, string)> Players()
    {
        var told = new List<(BaseStatueInfo, string)>();
        foreach (var role in GameConst.TeamMemberRoleList)
            if (Quest.selectedTeamInfo?.GetStatueSetting(role) is { IsExistsStatue: true, statueInfo: { } statue } setting)
                told.Add(Described(statue, setting.equipMindList));
        if (Quest.selectedSupportMemberInfo?.statueInfo is { IsValid: true } support)
            told.Add(Described(support, []));
        return told;
    }

    /// <summary>Each kind once; who is of another nature is another kind.</summary>
    static List<(BaseStatueInfo, string)> Enemies()
    {
        var area = VorlanQuestManager.Instance.vorlanQuest?.areaInfoList.ElementAtOrDefault(RunningBattle.AreaIndex);
        var enemies = area?.areaSettingList.Select(static setting => setting.enemyStatueInfo as BaseStatueInfo) ?? [];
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
        string all = string.Join("\n", texts.Where(static text => text.Length > 0));
        return (statue, all.Length > 0 ? all : TextManager.Instance.GetString("DTbattleText_MES_012"));
    }
}

/// <summary>The statues of one side.</summary>
public partial class BattlePauseStatueAttributeUIController : Component
{
    [Authored] BaseScrollRectController scrollRect;

    public void Setup(List<(BaseStatueInfo statue, string text)> statues)
    {
        scrollRect.loadThumnail = (cell, index) =>
            cell.Get<BattlePauseStatueAttributeBannerUIController>()?.SetUI(statues[index].statue, statues[index].text);
        scrollRect.Init(statues.Count);
    }
}

/// <summary>One of them, with what works on him in words.</summary>
public partial class BattlePauseStatueAttributeBannerUIController : Component
{
    [Authored] SceneObject thumnailImg;
    [Authored] BaseTextBox nameTextBox, attributeTextBox;

    public void SetUI(BaseStatueInfo statue, string text)
    {
        Thumbnails.ShowStatue(thumnailImg, statue.statueId);
        nameTextBox.SetTextLabel(statue.name);
        attributeTextBox.SetText(text);
    }
}
