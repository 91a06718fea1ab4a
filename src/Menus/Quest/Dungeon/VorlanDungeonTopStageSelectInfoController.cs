/*
 * Draws the chosen stage and the team that goes in, both from the state in VorlanDungeonManager.
 * UpdateInfo runs when the floor is shown and again after a tap on a stage, and it refills
 * enemies, rewards and map effects as a whole, so nothing of the previous stage is left. The team
 * component steps through the teams with UpdateTeam, while the manager holds the index.
 */
namespace Qov;

/// <summary>The chosen stage: who waits there, and what it brings.</summary>
public partial class VorlanDungeonTopStageSelectInfoController : Component
{
    /// <summary>A drop that is as good as sure.</summary>
    const int surely = 10_000;

    [Authored]
    public partial class Enemy
    {
        public SceneObject rootObject, icon;
        public BaseTextBox level;

        public void Show(EnemyStatueInfo? enemy)
        {
            rootObject.Active = enemy is not null;
            if (enemy is null)
                return;
            Thumbnails.ShowStatue(icon, enemy.statueId);
            level.SetIntegerText(enemy.level);
        }
    }

    [Authored] List<Enemy> enemies;
    [Authored] List<ItemIconController> itemIcons;

    /// <summary>Below each: it takes all stars.</summary>
    [Authored] List<BaseTextBox> starNotes;
    [Authored] SceneObject mapGimmickPanel, mapVorlanEffectPanel;

    /// <summary>What lies in the air there can be read before one goes.</summary>
    [Authored] BaseImgButtonCallbackEvent effectButton;
    [Authored(Plays = "In>Open Out>End")] Animator effectWindowAnimator;
    [Authored] UIEventController effectWindow;
    [Authored] BaseScrollRectController effectList;

    protected override void OnFirstFrame() => this.On(effectButton, () =>
    {
        effectWindowAnimator.SetTrigger("In");
        effectWindow.AddOpenHistory();
    });

    public void UpdateInfo()
    {
        var chosen = VorlanDungeonManager.Instance.selectedDungeonStageInfo;
        var stage = chosen?.stageInfo;
        // Goes by the slots and not by the enemies: a slot without an enemy gets null and hides,
        // and enemies beyond the last slot are not shown.
        for (int i = 0; i < enemies.Count; i++)
            enemies[i].Show(stage?.enemyList.ElementAtOrDefault(i));
        // Holds the steady items, the boss drops whose lot is at least 10,000 and, as long as the
        // stage isn't cleared, its clear rewards.
        List<RewardItemSet> sure = stage is null ? [] : [.. ItemsOf(stage)];
        // The reward for three stars is left out once specialRewardFlg is set, since it can't be
        // counted on again.
        var mastered = stage is null or { specialRewardFlg: BoolType.True } ? [] : stage.reward3StarsItemSet;
        RewardIcon.ShowAll(itemIcons, [.. sure, .. mastered]);
        // Notes and icons are matched by index, which is why the star rewards are joined on last.
        // With 3 sure items and 2 for stars, notes 3 and 4 get the text and the others are
        // emptied.
        for (int i = 0; i < starNotes.Count; i++)
            starNotes[i].SetTextLabel(i >= sure.Count && i < sure.Count + mastered.Count ? "Quest_AllStars" : "");
        // The pattern is false for null as well, so both panels are hidden when no stage is
        // chosen.
        mapGimmickPanel.Active = chosen is { mapGimmickFlg: not 0 };
        mapVorlanEffectPanel.Active = stage is { HasVorlanEffect: true };
        // The effect list is filled with every choice, so that effectButton only has to open the
        // window.
        UIUtil.SetVorlanAbilityWindow(null, null, effectList, stage, showAllAreas: true);
    }

    /// <summary>What a player who wins can count on now.</summary>
    static IEnumerable<RewardItemSet> ItemsOf(StageInfo stage) =>
    [
        .. stage.steadyItemSet,
        .. stage.bossDropItemSet.Where(static drop => drop.lot >= surely),
        .. stage.clearFlg == BoolType.True ? [] : stage.rewardItemSet,
    ];
}

/// <summary>The team that goes in.</summary>
public partial class VorlanDungeonTopStageTeamController : Component
{
    [Authored] BaseImgButtonCallbackEvent leftButton, rightButton;
    [Authored] BaseTextBox teamNumText;

    /// <summary>From left to right, as they stand.</summary>
    [Authored] List<TeamUIInfo> members;

    /// <summary>
    /// Has to match the order of members, which needs at least three entries.
    /// </summary>
    static readonly TeamStatueRole[] places = [TeamStatueRole.Left, TeamStatueRole.Leader, TeamStatueRole.Right];

    static VorlanDungeonManager Dungeon => VorlanDungeonManager.Instance;

    public void UpdateUI()
    {
        // A step of 0 takes the same path as the buttons, to draw the selected team for the first
        // time.
        UpdateTeam(0);
        this.On(leftButton, () => UpdateTeam(-1));
        this.On(rightButton, () => UpdateTeam(1));
        leftButton.Interactable(Dungeon.teamList.Count > 1);
        rightButton.Interactable(Dungeon.teamList.Count > 1);
    }

    void UpdateTeam(int step)
    {
        Dungeon.TurnTeam(step);
        if (Dungeon.selectedTeamInfo is not { } team)
            return;
        // The index starts at 0 and the player counts from 1, so team 0 is shown as 1.
        teamNumText.SetText(TextManager.Instance.GetStringFormat("Quest_Team", Dungeon.selectedTeamIdx + 1));
        // A team without an order passes null to each member.
        for (int i = 0; i < places.Length; i++)
            members[i].Show(team.teamOrder?.GetStatueInfo(places[i]));
    }
}
