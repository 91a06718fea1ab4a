using System.Collections;

namespace Qov;

/// <summary>A screen that tells all about one thing, which stands or hangs there.</summary>
public abstract partial class UnitDetailUIController : Component
{
    protected static FormationSceneManager Formation => FormationSceneManager.Instance;

    protected abstract FormationShareBGController.BgType Background { get; }

    protected override void OnFirstFrame()
    {
        FormationShareBGController.UpdateBackGroundUI(Background);
        this.Open(Load());
    }

    /// <summary>Ends when it is there.</summary>
    protected abstract IEnumerator Load();
}
