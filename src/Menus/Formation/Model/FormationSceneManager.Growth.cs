namespace Qov;

// Who stands before a growth tree or an evolution, across their screens; 0 for nobody.
public partial class FormationSceneManager
{
    public int selectTreeStatueUID { get; set; }
    public int backupSelectEvolutionStatueUID { get; set; }

    /// <summary>The evolution's screen begins with all about the statue that was chosen last.</summary>
    public bool isJumpEvolutionDetailPhase { get; set; }

    /// <summary>After an evolution: back to all about the statue, with home and growth behind it.</summary>
    public void BackToEvolution()
    {
        HistoryManager.Instance.ClearAllHistory();
        HistoryManager.Instance.AddDummyHistory(ScneType.Mypage, LoadUIController.LoadType.Normal);
        HistoryManager.Instance.AddDummyHistory(ScneType.FormationGrowth, LoadUIController.LoadType.Normal);
        isJumpEvolutionDetailPhase = true;
        LoadingManager.Instance.StartLoad(ScneType.EvolutionSelect, LoadUIController.LoadType.Normal2);
    }
}
