namespace Qov;

/// <summary>A star for each grade of rarity, and an empty one for each that can still be reached.</summary>
public partial class RarityPartUI : Component
{
    [Authored] List<SceneObject> stars;
    [Authored] List<SceneObject>? emptyStars;

    public void Update(BaseStatueInfo? statue) => Show(statue?.rare ?? 0, statue?.rareMax ?? 0);

    public void Show(int rare, int rareMax = 0)
    {
        for (int i = 0; i < stars.Count; i++)
        {
            stars[i].Active = i < rare;
            emptyStars?[i].Active = i >= rare && i < rareMax;
        }
    }
}
