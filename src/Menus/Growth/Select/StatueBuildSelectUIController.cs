/*
 * Keeps the pick from the statue list as the manager's growth target: the statue itself is stored,
 * and only its uid is handed out.
 */
namespace Qov;

/// <summary>Which statue is to grow.</summary>
public partial class StatueBuildSelectUIController : ChooseStatueUIController
{
    static BuildSceneManager Manager => BuildSceneManager.Instance;

    protected override int Chosen
    {
        get => Manager.targetStatueInfo?.statueuId ?? 0;
        // Looked up at each set, so after a refresh the target is what the database now gives.
        set => Manager.targetStatueInfo = DataBase.GetStatueInfoByUID(value);
    }

    protected override string Hint => GameConst.HintStatueBuildLabel;

    protected override void Prepare()
    {
        BuildSceneController.Current?.Hide();
        Manager.buildType = BuildSceneManager.BuildType.Statue;
        Manager.BeginAnew();
    }
}
