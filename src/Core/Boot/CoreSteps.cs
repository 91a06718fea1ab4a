/*
 * Enters this layer's data assets, its steps for the return to the title and its tables and steps
 * for the title load. Nothing is cleared or loaded here: Register hands over delegates, and
 * InitialLoad later calls ReturnToTitle.Run for one stage after another, with waits for running
 * loads between the first ones. The steps act on managers that the whole program shares, so their
 * order matters.
 */
using GwSystem.GwGraphics;
using GwSystem.GwIO;
using GwSystem.GwSecurity;

namespace Qov;

/// <summary>What this layer clears on the way to the title, and what it reads at the title load.</summary>
static class CoreSteps
{
    /// <summary>
    /// The lambdas capture nothing and ask for each Instance only when their step runs, so
    /// registering them doesn't need the managers to be ready.
    /// </summary>
    public static void Register()
    {
        DataAsset.Register<AssetBundleVersionInfo>();
        DataAsset.Register<AdditionalStatueLoadTable>();
        DataAsset.Register<YogoTable>();
        DataAsset.Register<EffectSettingParam>();

        var title = ReturnToTitle.Steps;
        title.Add(101, "resident screen", SceneData.UnloadResidenScene);
        title.Add(102, "common UI", static () =>
        {
            // Routines stop first, as they may still be using objects from the pool.
            CommonUIManager.Instance.StopAllStepRoutines();
            CommonUIManager.Instance.DestroyPool(true);
        });
        title.Add(110, "statues", static () =>
        {
            StatueAndPedestalObjectManager.Instance.Clear(fullClean: true);
            StatueObjectManager.Instance.AllClean();
        });

        title.Add(201, "loads", static () => LoadingManager.Instance.ForceLoadEnd());
        title.Add(202, "save data", static () =>
        {
            // The save data must be read before the volume is set from it.
            SaveDataManager.Instance.LoadSaveData();
            GameSoundUtil.UpdateSaveDataVolume();
        });
        // LoginChecker sets this to true again once the server has accepted the account.
        title.Add(203, "login", static () => HttpUtility.Login = false);
        title.Add(204, "load screens", static () => LoadUIManager.Instance.Close());
        title.Add(205, "tutorials", static () => TutorialManager.Instance.Rest());
        title.Add(206, "touch locks", UIManager.Clear);
        title.Add(207, "history", HistoryManager.Clear);
        title.Add(208, "requests", static () =>
        {
            RequestResponseManager.Instance.Reset();
            HttpConst.InitServerURL(); // the next login asks where to go: the last answer may have led nowhere
        });
        title.Add(210, "assets", static () => ResourceUtility.Instance.UnLoadAllAssetsInRegistAssetBundle());
        title.Add(211, "archives", static () => ResourceManager.Instance.Cancel());

        title.Add(301, "resource engine", static () => ResourceManager.Instance.Clean());
        title.Add(302, "version list", static () => AssetVersionManager.Instance.ResetVersionData());
        title.Add(303, "effects", static () => EffectManager.Instance.Destroy());
        title.Add(304, "file names", static () => XorCrypt.SetKey(ResourceConst.InAppAssetBundleName));

        title.Add(401, "texts", static () =>
        {
            TextManager.Instance.Clear();
            TextManager.Instance.SetupInApp();
        });
        title.Add(402, "account tags", static () =>
        {
            // The tags get functions and not values, because the account may be created or changed
            // after this step. Without a saved id the text is empty.
            TextManager.Instance.AddReplaceTag("{mail_UserId}", static () => SaveDataManager.Instance.LoadUserId() ?? "");
            TextManager.Instance.AddReplaceTag("{mail_Pass}", static () => TakeOverPassIssueUIController.takeOverPass);
        });
        title.Add(403, "ability tags", static () =>
        {
            AffectTextUtil.AddReplaceTags(TextManager.Instance);
            CharacteristicPartUI.AddReplaceTags(TextManager.Instance);
        });

        title.Add(501, "sounds", GameSoundUtil.SetupInAppSoundCue);
        // LoginChecker reads the uuid again before each login request, since a new or chosen
        // account saves another one.
        title.Add(502, "device", static () => RequestResponseManager.Instance.uuid = SaveDataManager.Instance.LoadUUID() ?? "");
        title.Add(503, "touch marks", TouchEffectUIController.Init);

        // TitleTables calls the same AddTo methods with itself as ITables to learn which files are
        // read for which class. A table added inside them is therefore known to that check as
        // well.
        MasterTables.Add(WireTables.AddTo);
        MasterTables.Add(CoreTables.AddTo);


        var made = MasterTables.Steps;
        made.Add(1, "texts", static () => TextManager.Instance.SetupExternal());
        made.Add(6, "tutorials", static () => TutorialManager.Instance.InitFlagList());
        made.Add(25, "effectReductionParam", static () => EffectManager.Instance.SetupReductionSetting());
        // Step 303 calls Destroy on the EffectManager, so the pool has to be created again after a
        // return to the title.
        made.Add(27, "effects", static () =>
            EffectManager.Instance.CreateEffectPoolFromAssetBundle(ResourceConst.EffectResidentAssetBundleName));
    }
}
