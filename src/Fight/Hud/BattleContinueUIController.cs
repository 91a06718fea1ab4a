/*
 * Shows one of two groups of buttons, depending on whether the player owns any stones, and passes
 * his decision to the running battle. Retiring and rebirth both go through Close, which removes
 * the screen and answers. The shop gives no answer: the screen stays, and the stones are counted
 * again after the visit.
 */
using System.Collections;
using GwSystem.GwUI;

namespace Qov;

/// <summary>The battle is lost, unless the player pays to go on. It asks for no price: the battle does that, once he has decided.</summary>
public partial class BattleContinueUIController : Component
{
    const string Scene = "BattleContinueUI";

    [Authored] SceneObject stoneEnoughGroup, stoneNotEnoughGroup;
    [Authored] BaseImgButtonCallbackEvent stoneEnoughRetireButton, stoneEnoughRebirthButton;
    [Authored] BaseImgButtonCallbackEvent stoneNotEnoughRetireButton, stoneNotEnoughShopButton;
    [Authored] BaseTextBox currentVC, continue01Text, continue02Text, continue03Text, adviceText;
    [Authored] BattleDropList drops;

    protected override void OnFirstFrame()
    {
        if (VorlanQuestSceneManager.Instance.dungeonStartFlg == DungeonStartFlg.DungeonBattle)
        {
            continue01Text.SetTextLabel("Battle_Dungeon_Pause_Continue_01");
            continue02Text.SetTextLabel("Battle_Dungeon_Pause_Continue_02");
            continue03Text.SetTextLabel("Battle_Dungeon_Pause_Continue_03");
        }
        adviceText.SetTextLabel(DefeatAdvice.Label);
        drops.Show();
        continue03Text.Object.Active = UIUtil.GetDropNum() > 0; // else there is nothing to leave here
        foreach (var retire in (BaseImgButtonCallbackEvent[])[stoneEnoughRetireButton, stoneNotEnoughRetireButton])
            this.On(retire, static () => Close(goesOn: false));
        this.On(stoneEnoughRebirthButton, static () => Close(goesOn: true));
        this.On(stoneNotEnoughShopButton, GoShopping);
        UpdateShowGroup();
    }

    /// <summary>
    /// Both retire buttons answer false, the rebirth button true; the battle goes on or ends by
    /// that alone.
    /// </summary>
    static void Close(bool goesOn)
    {
        GameSceneSetManager.Instance.DeleteSceneSet(Scene);
        RunningBattle.Current.Answer(goesOn);
    }

    IEnumerator GoShopping()
    {
        LoadingManager.Instance.StartLoad(ScneType.Shop2, LoadUIController.LoadType.Blank);
        // Loading must be over before the next wait, which would pass at once if the shop's scene
        // set weren't there yet.
        yield return Wait.While(static () => LoadingManager.Instance.IsLoading, "the shop");
        yield return Wait.ForPlayer(static () => !GameSceneSetManager.Instance.HasSceneSet("Shop2UI"), "the player to leave the shop");
        UpdateShowGroup();
    }

    /// <summary>
    /// Paid and free stones count together, and a missing user counts as none: 0 paid and 3 free
    /// make 3, so rebirth is offered. It reads the cached user info, so it shows new stones only
    /// once that holds them.
    /// </summary>
    public void UpdateShowGroup()
    {
        var player = RequestResponseManager.Instance.responseCacheManager.userInfo;
        int stones = (player?.stoneNum ?? 0) + (player?.stoneNumFree ?? 0);
        stoneEnoughGroup.Active = stones > 0;
        stoneNotEnoughGroup.Active = stones == 0;
        stoneNotEnoughShopButton.Interactable(!MaintenanceManager.IsMaintenanceStatus(HaltState.Shop));
        currentVC.SetIntegerText(stones);
    }
}
