namespace Qov;

/// <summary>Buttons that somebody who has never fought here needn't look at yet: they come when he has done all lessons.</summary>
public partial class AfterLessons : Component
{
    bool? isShown;

    protected override void OnFrame()
    {
        bool isWanted = SaveDataManager.Instance.systemSettings.KnowsActionBattle || BattleManager.Instance.AutoMode;
        if (isWanted != isShown)
            Object.Need<CanvasController>().SetShown(isWanted);
        isShown = isWanted;
    }
}
