/*
 * Ties the inherited statue chooser to the growth tree: the choice is read from and written
 * straight to FormationSceneManager, so no copy is kept here.
 */
namespace Qov;

/// <summary>Whose growth tree is to be seen.</summary>
public partial class GrowthTreeSelectUIController : ChooseStatueUIController
{
    protected override int Chosen
    {
        get => FormationSceneManager.Instance.selectTreeStatueUID;
        set => FormationSceneManager.Instance.selectTreeStatueUID = value;
    }

    protected override string Hint => GameConst.HintTreeLabel;

    protected override void Prepare() => FormationShareBGController.UpdateBackGroundUI(FormationShareBGController.BgType.Focus);
}
