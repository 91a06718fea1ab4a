/*
 * Plain state for picking, with no logic in the setters: setting one value leaves the others as
 * they were. Statues, minds and assists each remember their own first tap, so the three can
 * differ. SimpleSelectClear brings all of it back to the start together.
 */
namespace Qov;

/// <summary>
/// None is -1, so StatueSelect is 0, which a property of this type holds until something sets it.
/// </summary>
public enum SimpleFormationMode { None = -1, StatueSelect, MindSelect, AssistSelect, SkillSelect }
public enum SimpleFormationInfoMode { None = -1, Main, StatueInfo, MindInfo }

/// <summary>What was tapped first: a place in the team, or something on the list. The next tap means accordingly.</summary>
public enum SimpleFormationSelectState { None, Equip, Inventory }

// What is picked on the screen where all teams are edited.
public partial class FormationSceneManager
{
    public SimpleFormationMode SimpleFormationExecMode { get; set; }
    public SimpleFormationInfoMode SimpleFormationInfoDispMode { get; set; }
    public SimpleFormationSelectState SimpleFormationSelectStateStatue { get; set; }
    public SimpleFormationSelectState SimpleFormationSelectStateMind { get; set; }
    public SimpleFormationSelectState SimpleFormationSelectStateAssist { get; set; }
    public int SimpleFormationAssistSelectSeq { get; set; }
    public int SimpleFormationMindSelectSeq { get; set; }
    public StatueInfo? SimpleSelectedStatueInfo { get; set; }
    public MindInfo? SimpleSelectedMindInfo { get; set; }

    /// <summary>
    /// Goes back to choosing statues on the main view, not to None. The edited teams and the copied
    /// team aren't touched, so unsaved changes outlive it.
    /// </summary>
    public void SimpleSelectClear()
    {
        SimpleFormationExecMode = SimpleFormationMode.StatueSelect;
        SimpleFormationInfoDispMode = SimpleFormationInfoMode.Main;
        SimpleFormationSelectStateStatue = SimpleFormationSelectState.None;
        SimpleFormationSelectStateMind = SimpleFormationSelectState.None;
        SimpleFormationSelectStateAssist = SimpleFormationSelectState.None;
        SimpleFormationAssistSelectSeq = GameConst.InvalidAssistSeq;
        SimpleFormationMindSelectSeq = GameConst.InvalidMindSeq;
        SimpleSelectedStatueInfo = null;
        SimpleSelectedMindInfo = null;
    }
}
