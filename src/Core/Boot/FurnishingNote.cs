namespace Qov;

/// <summary>
/// Words beside a sign that something is loading: they tell who waits for long during the first start what he waits for.
/// </summary>
public partial class FurnishingNote : Component
{
    const double Patience = 3;

    double begin;

    protected override void OnEnabled()
    {
        begin = Clock.RealTime;
        Show(false);
    }

    protected override void OnFrame() => Show(Clock.RealTime >= begin + Patience && FirstStart.IsUnderWay());

    void Show(bool isShown) => Object.Need<CanvasGroup>().Alpha = isShown ? 1 : 0;
}
