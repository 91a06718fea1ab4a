/*
 * Opens a window over the current scene for one statue or one mind, and lets the player mark an
 * owned one as favourite. The static Show puts its choice into static fields and starts loading
 * the scene; the component in that scene then reads them in Load. One of statue and mind is null,
 * and this decides which panel, picture and save call are used. Keep stores a changed favourite
 * and tells the caller through onFavorite.
 */
using System.Collections;

namespace Qov;

/// <summary>
/// The window that tells all about a statue or a mind, the same from everywhere: <c>UnitInfoUIController.Show(statue)</c>.
/// </summary>
public partial class UnitInfoUIController : Component
{
    const string scene = "UnitInfoUI";

    static BaseStatueInfo? statue;
    static BaseMindInfo? mind;
    static Action? onFavorite;

    [Authored] StatueInfoUIController statuePanel;
    [Authored] MindInfoUIController mindPanel;
    [Authored] BaseImgScript statuePicture, mindPicture;
    [Authored] FavoriteButtonController favoriteButton;
    [Authored] BattleChoiceController battleChoice;

    readonly Thumbnails thumbnails = new();

    static FormationDataBase Owned => FormationSceneManager.Instance.DataBase;

    /// <param name="shown">An owned one can be made a favourite here.</param>
    /// <param name="changed">Called when that has happened.</param>
    public static void Show(BaseStatueInfo shown, Action? changed = null) => Show(shown, null, changed);

    public static void Show(BaseMindInfo shown, Action? changed = null) => Show(null, shown, changed);

    static void Show(BaseStatueInfo? shownStatue, BaseMindInfo? shownMind, Action? changed)
    {
        // A second call while something loads or the window is open is dropped before the fields
        // are written, so the open window keeps what it shows.
        if (LoadingManager.Instance.IsLoading || GameSceneManager.Instance.GetSceneByName(scene) is not null)
            return;
        statue = shownStatue;
        mind = shownMind;
        onFavorite = changed;
        LoadingManager.Instance.StartAddSceneLoad(scene, LoadUIController.LoadType.Blank);
    }

    protected override void OnFirstFrame() => this.Open(Load());

    protected override void OnDestroyed() => thumbnails.Release();

    IEnumerator Load()
    {
        statuePanel.Object.Active = statue is not null;
        mindPanel.Object.Active = mind is not null;
        yield return thumbnails.Prepare(100);
        if (statue is not null)
        {
            // The panel is filled in this callback and so follows the choice of battle.
            battleChoice.Begin(battle => statuePanel.Show(statue, battle));
            CommonUIManager.Instance.LoadResource(ImagePoolType.StatueThumnail, statuePicture.Object,
                ResourceConst.GetWholeStatueAssetName(statue.statueId));
        }
        else
        {
            battleChoice.Begin(battle => mindPanel.Show(mind, battle));
            CommonUIManager.Instance.LoadResource(ImagePoolType.MindThumnail, mindPicture.Object,
                ResourceConst.GetMindThumnailAssetName(mind?.mindId));
        }
        // An id above 0 marks one that is owned; only such a one has a flag to save.
        favoriteButton.Object.Active = statue is StatueInfo { statueuId: > 0 } || mind is MindInfo { minduId: > 0 };
        favoriteButton.ChangeFavoriteState(IsFavorite);
        favoriteButton.SetOnClickEvent(isOn => this.Do(Keep(isOn)));
        // Load ends only when the pictures are there.
        yield return Wait.While(CommonUIManager.Instance.IsLoading, "pictures");
    }

    static bool IsFavorite => statue is StatueInfo { protectedFlg: > 0 } || mind is MindInfo { protectedFlg: > 0 };

    /// <summary>The heart shows at once what was wished, and in the end what the server says.</summary>
    IEnumerator Keep(bool isOn)
    {
        // The flag changes only in the callback of the save, not when the button is pressed.
        if (statue is StatueInfo ownStatue)
            yield return Owned.SaveStatueProtectedFlag(ownStatue.statueuId, isOn, _ => ownStatue.protectedFlg = isOn ? 1 : 0);
        else if (mind is MindInfo ownMind)
            yield return Owned.SaveMindProtectedFlag(ownMind.minduId, isOn, _ => ownMind.protectedFlg = isOn ? 1 : 0);
        // If the callback didn't run, the flag is still the old one: wished on, but still 0, and
        // the button goes back to off.
        if (IsFavorite != isOn)
            favoriteButton.ChangeFavoriteState(IsFavorite);
        onFavorite?.Invoke();
    }
}
