using System.Collections;
using System.Numerics;

namespace Qov;

/// <summary>A star for each grade of rarity, and an empty one for each that can still be reached.</summary>
public partial class RarityPartUI : Component
{
    [Authored] List<SceneObject> stars, emptyStars;

    public void Update(BaseStatueInfo? statue) => Show(statue?.rare ?? 0, statue?.rareMax ?? 0);

    public void Show(int rare, int rareMax = 0)
    {
        for (int i = 0; i < stars.Count; i++)
        {
            stars[i].Active = i < rare;
            emptyStars[i].Active = i >= rare && i < rareMax;
        }
    }

    /// <summary>One star after another comes from nearby and strikes.</summary>
    /// <param name="struck">Told the number of each.</param>
    public IEnumerator Strike(int rare, Action<int> struck)
    {
        const float seconds = 0.12f, from = 2.6f;
        Show(0);
        for (int i = 0; i < Math.Min(rare, stars.Count); i++)
        {
            stars[i].Active = true;
            for (float time = 0; time < seconds; time += Clock.Delta)
            {
                stars[i].LocalScale = new Vector3(from + (1 - from) * time / seconds);
                yield return null;
            }
            stars[i].LocalScale = Vector3.One;
            struck(i + 1);
        }
    }
}
