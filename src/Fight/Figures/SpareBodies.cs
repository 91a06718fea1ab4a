using GwSystem.GwIO;
using static Qov.ResourceConst;

namespace Qov;

/// <summary>
/// Bodies of those who come in during a fight, put together while it loads: then nobody waits for them. Each serves once. Who finds none
/// gets a new one.
/// </summary>
/// <param name="prefab">What a fighter of this battle is made of; his figure hangs below it, under the same name.</param>
/// <param name="dress">What else he needs to know of his model.</param>
public sealed class SpareBodies(string prefab, Action<SceneObject, string>? dress = null)
{
    readonly Dictionary<string, Stack<SceneObject>> spares = [];

    /// <summary>One more of them; null if the statue isn't loaded.</summary>
    /// <param name="person">The number of his statue.</param>
    public SceneObject? Prepare(int person, string model)
    {
        if (Make(person, model) is not { } body)
            return null;
        if (!spares.TryGetValue(model, out var same))
            spares[model] = same = [];
        same.Push(body);
        return body;
    }

    /// <summary>A draft; null if the statue isn't loaded.</summary>
    public SceneObject? Take(int person, string model) =>
        spares.TryGetValue(model, out var same) && same.TryPop(out var body) ? body : Make(person, model);

    /// <summary>Those for whom they were made don't come any more.</summary>
    public void Clear() => spares.Clear();

    SceneObject? Make(int person, string model)
    {
        string archive = GetStatueModelAssetBundleName(person);
        if (ResourceManager.Instance.LoadInAppAsset(prefab) is not SceneObject template
            || ResourceManager.Instance.GetResources(archive, $"{CharacterModelResourcePath}{model}.fbx") is not SceneObject shape)
            return null;
        var body = template.Draft();
        var figure = shape.Draft(body);
        body.Name = figure.Name = model;
        figure.GetBelow<Figure>()?.Build();
        figure.GetBelow<ClipPlayer>()?.GetReady();
        body.Get<IBoneOwner>()!.BoneTable.Setup(figure, "NULL");
        body.Get<VisibleObject>()?.OwnMaterials();
        body.Get<VisibleObject>()?.CheckRendererExist();
        body.Get<WeaponTrails>()?.GetReady();
        dress?.Invoke(body, model);
        MakeRoom(body);
        return body;
    }

    /// <summary>Effects will hang on all of it.</summary>
    public static void MakeRoom(SceneObject part)
    {
        const int Effects = 4;
        part.Expect(Effects);
        foreach (var child in part.Children)
            MakeRoom(child);
    }
}
