using Qov.Engine;

namespace Qov;

/// <summary>Says what something is when it is touched. Beside a button it speaks only while that one rests.</summary>
public partial class TouchTip : Component, IPointerClick
{
    [Authored] string nameLabel = "", detailLabel = "";

    public void OnPointerClick(PointerEvent e)
    {
        if (Object.Get<Button>() is not { IsUsable: true })
            ThingTipController.Tell(Object, (nameLabel, detailLabel, ""));
    }
}
