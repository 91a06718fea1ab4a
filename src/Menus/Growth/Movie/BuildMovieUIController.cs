using System.Collections;
using System.Numerics;

namespace Qov;

/// <summary>What lies over the film: the materials that fly to whoever grows, and the white moment at the end.</summary>
public partial class BuildMovieUIController : Component
{
    const float FlightSeconds = 0.55f, PauseSeconds = 0.07f;

    /// <summary>All of the screen.</summary>
    [Authored] public BaseImgButtonCallbackEvent skipButton;

    [Authored(Plays = "Flash")] public Animator flash;

    /// <summary>Where they begin, one place for each.</summary>
    [Authored] List<BaseImgScript> materialList;

    /// <summary>Where they go.</summary>
    [Authored] SceneObject goal;

    readonly Thumbnails thumbnails = new();

    protected override void OnFirstFrame() => this.Open(Load());

    protected override void OnDestroyed() => thumbnails.Release();

    IEnumerator Load()
    {
        yield return thumbnails.Prepare(100);
        for (int i = 0; i < Math.Min(materialList.Count, BuildSceneManager.Instance.LastPictures.Count); i++)
        {
            var (pool, name) = BuildSceneManager.Instance.LastPictures[i];
            CommonUIManager.Instance.LoadResource(pool, materialList[i].Object, name);
        }
        yield return Wait.While(CommonUIManager.Instance.IsLoading, "materials");
    }

    /// <summary>One after the other they rise in a curve, get small and are gone in the stone.</summary>
    public IEnumerator FlyIn()
    {
        int count = Math.Min(materialList.Count, BuildSceneManager.Instance.LastPictures.Count);
        var from = materialList.ConvertAll(static material => material.Object.LocalPosition);
        var to = goal.LocalPosition;
        for (float time = 0; time < FlightSeconds + count * PauseSeconds; time += Clock.Delta)
        {
            for (int i = 0; i < count; i++)
            {
                float way = Math.Clamp((time - i * PauseSeconds) / FlightSeconds, 0, 1);
                var item = materialList[i].Object;
                item.LocalPosition = Vector3.Lerp(from[i], to, way * way) + new Vector3(0, 90 * MathF.Sin(way * MathF.PI), 0);
                item.LocalScale = new Vector3(1 - 0.8f * way * way);
                materialList[i].SetImageColor(1, 1, 1, way < 1 ? 1 : 0);
            }
            yield return null;
        }
        foreach (var material in materialList)
            material.Object.Active = false;
    }
}
