using System.Numerics;

namespace Qov.Engine;

/// <summary>
/// Shows a model on a skeleton of its own. The bones are objects below this one, under their names: things can hang on them, and
/// whoever turns them moves the figure.
/// </summary>
[Order(900)]
public sealed partial class Figure : Component
{
    SceneObject[] bones = [];
    MeshRenderer[] surfaces = [];
    Matrix4x4[] pose = [];
    FigureModel? built;

    [Authored] public FigureModel? Model { get; set; }

    /// <summary>In the order of the model's.</summary>
    public IReadOnlyList<SceneObject> Bones => bones;

    public IReadOnlyList<MeshRenderer> Surfaces => surfaces;

    protected internal override void OnCreate()
    {
        if (built is null || built != Model)
            Build();
        FillPose();
    }

    /// <summary>Shows another model.</summary>
    public void Change(FigureModel? model)
    {
        foreach (var bone in bones)
            if (bone.Parent == Object)
                bone.Destroy();
        foreach (var surface in surfaces)
            surface.Object.Destroy();
        Model = model;
        Build();
        FillPose();
    }

    /// <summary>Gives a draft its skeleton ahead; otherwise it gets it when it begins.</summary>
    public void Build()
    {
        built = Model;
        var made = Model?.Bones ?? [];
        bones = new SceneObject[made.Length];
        for (int i = 0; i < made.Length; i++)
            bones[i] = new SceneObject(made[i].Name, made[i].Parent < 0 ? Object : bones[made[i].Parent]) { LocalPosition = made[i].Place };
        pose = new Matrix4x4[made.Length];
        surfaces = Array.ConvertAll(Model?.Surfaces ?? [], surface =>
        {
            var renderer = new SceneObject(surface.Mesh.Name, Object).Add<MeshRenderer>();
            renderer.Mesh = surface.Mesh;
            renderer.Material = surface.Material;
            renderer.Pose = pose;
            renderer.CastsShadow = true;
            return renderer;
        });
    }

    protected internal override void OnFrameEnd() => FillPose();

    void FillPose()
    {
        if (Model is null)
            return;
        var toFigure = Space.Inverse(Object.World);
        for (int i = 0; i < bones.Length; i++)
            pose[i] = Model.FromMesh[i] * bones[i].World * toFigure;
    }
}
