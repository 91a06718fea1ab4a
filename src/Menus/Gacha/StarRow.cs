namespace Qov;

/// <summary>As many stars as something is rare.</summary>
public partial class StarRow : Component
{
    [Authored] List<SceneObject> stars;

    public void Show(int rare)
    {
        for (int i = 0; i < stars.Count; i++)
            stars[i].Active = i < rare;
    }
}
