namespace Qov;

// Who stands before a growth tree or an evolution, across their screens; 0 for nobody.
public partial class FormationSceneManager
{
    public int selectTreeStatueUID { get; set; }
    public int backupSelectEvolutionStatueUID { get; set; }

    /// <summary>The evolution's screen begins with all about the statue that was chosen last.</summary>
    public bool isJumpEvolutionDetailPhase { get; set; }
}
