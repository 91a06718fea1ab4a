using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Qov.Engine;

/// <summary>Draws meshes as a camera sees them: solid ones first, then what lets light through, from far to near.</summary>
public sealed class ModelBatch(GraphicsDevice device)
{
    /// <summary>Where a metre has fewer pixels than this, nobody tells a coarse mesh from a fine one.</summary>
    const float FewPixels = 260;

    const string Fade = "_DitherAlpha";

    readonly GL gl = device.Gl;
    readonly ModelShapes shapes = new(device);
    readonly ModelShading shading = new(device);
    readonly List<Item> items = new(512);
    readonly List<Matrix4x4> palettes = new(1024);
    Viewpoint view;

    /// <summary>Of what is added next: what lets light through is painted over all such things of a lower order.</summary>
    public int Order { get; set; }

    public void Begin(in Viewpoint view)
    {
        this.view = view;
        items.Clear();
        palettes.Clear();
        shapes.Clear();
    }

    /// <summary>
    /// Adds a mesh where its matrix puts it. With bones, each of their matrices leads from the mesh's rest to its present pose.
    /// </summary>
    /// <param name="around">All of it lies in there, also in its pose; without it, it counts as resting.</param>
    public void Add(Mesh mesh, Material material, in Matrix4x4 world, ReadOnlySpan<Matrix4x4> bones = default, bool castsShadow = false,
        Ball? around = null)
    {
        if (bones.Length > ModelShaders.MostBones)
            throw new ArgumentException($"{mesh.Name} has {bones.Length} bones, {ModelShaders.MostBones} are the most");
        var ball = around ?? new Ball(Vector3.Transform(mesh.Bounds.Center, world), mesh.Bounds.Radius);
        float distance = DistanceOf(ball.Center);
        Add(new Item(bones.Length > 0 ? ShadingForm.Skinned : ShadingForm.Rigid, material, Order, distance, palettes.Count,
            bones.Length)
        {
            Mesh = mesh.Coarse is { } coarse && view.Length(distance) * device.Height < FewPixels
                && QualitySettings.Has(FramePart.CoarseMeshes) ? coarse : mesh,
            World = world,
            Ball = ball,
            CastsShadow = castsShadow,
        });
        palettes.AddRange(bones);
    }

    /// <summary>Adds small flat pictures in space, all of one material.</summary>
    internal void Add(ReadOnlySpan<Spark> sparks, Material material, Vector3 center) =>
        Add(new Item(ShadingForm.Spark, material, Order, DistanceOf(center), shapes.Add(sparks), sparks.Length));

    /// <summary>Adds a strip of triangles that is new in each frame, in the world's space.</summary>
    internal void Add(ReadOnlySpan<Vertex> strip, Material material, Vector3 center) =>
        Add(new Item(ShadingForm.Rigid, material, Order, DistanceOf(center), shapes.Add(strip), strip.Length));

    void Add(in Item item) => items.Add(item with { Number = items.Count });

    public void End(Lights lights)
    {
        if (items.Count == 0)
            return;
        var all = CollectionsMarshal.AsSpan(items);
        all.Sort(static (a, b) => (a.Layer, a.Rank, a.Number).CompareTo((b.Layer, b.Rank, b.Number)));
        int solid = 0;
        while (solid < all.Length && all[solid].Material.Blend == Blend.Opaque)
            solid++;

        shapes.Upload();
        shading.Begin(view, lights);
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);
        Draw(all[..solid]);
        if (lights.Shadow.A > 0 && QualitySettings.HasShadows)
            DrawShadows(all);
        Draw(all[solid..]);
        gl.DepthMask(true);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
    }

    void Draw(ReadOnlySpan<Item> some)
    {
        ShaderProgram? program = null;
        Material? material = null;
        foreach (ref readonly Item item in some)
        {
            if (!QualitySettings.Has(item.Part))
                continue;
            if (shading.ProgramOf(item.Material, item.Form) is var next && next != program)
            {
                shading.Use(program = next);
                material = null;
            }
            if (item.Material != material)
                shading.Set(program, material = item.Material, isFlat: item.Mesh == null);
            if (item.Material.Shader == Shader.Statue)
                shading.SetLamps(program, item.Ball);
            if (item.Form == ShadingForm.Spark)
                shapes.DrawSparks(item.First, item.Count);
            else
                DrawMesh(program, item);
        }
    }

    void DrawMesh(ShaderProgram program, in Item item)
    {
        program.Set("world", item.World);
        if (item.Form == ShadingForm.Skinned)
            shading.SetBones(program, CollectionsMarshal.AsSpan(palettes).Slice(item.First, item.Count));
        // Triangles are clockwise; a mirror turns them over, and so does drawing upside down.
        bool mirrored = item.World.GetDeterminant() < 0;
        gl.FrontFace(mirrored == device.Up > 0 ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
        if (item.Mesh != null)
            shapes.Draw(item.Mesh);
        else
            shapes.DrawRibbon(item.First, item.Count);
    }

    /// <summary>Presses the figures flat on the ground, away from the light. The stencil keeps shadows from adding up.</summary>
    void DrawShadows(ReadOnlySpan<Item> all)
    {
        gl.Disable(EnableCap.CullFace);
        gl.DepthMask(false);
        gl.Enable(EnableCap.PolygonOffsetFill);
        gl.PolygonOffset(-1, -8);
        gl.Enable(EnableCap.StencilTest);
        gl.StencilFunc(StencilFunction.Equal, 0, 0xFF);
        gl.StencilOp(StencilOp.Keep, StencilOp.Keep, StencilOp.Incr);
        ShaderProgram? program = null;
        foreach (ref readonly Item item in all)
        {
            if (!item.CastsShadow)
                continue;
            if (shading.ShadowOf(item.Form) is var next && next != program)
                shading.Use(program = next);
            program.Set(Fade, item.Material.Values.GetValueOrDefault(Fade, Vector4.One)); // a shadow fades with its figure
            DrawMesh(program, item with { Mesh = item.Mesh?.Coarse ?? item.Mesh });
        }
        gl.Disable(EnableCap.StencilTest);
        gl.Disable(EnableCap.PolygonOffsetFill);
    }

    float DistanceOf(Vector3 point) => Vector3.Dot(point - view.Position, view.Forward);

    /// <summary>A mesh with its bones; without a mesh a number of sparks or, if rigid, of corners of a ribbon.</summary>
    readonly record struct Item(ShadingForm Form, Material Material, int Order, float Distance, int First, int Count)
    {
        public Mesh? Mesh { get; init; }
        public Matrix4x4 World { get; init; } = Matrix4x4.Identity;
        public Ball Ball { get; init; }
        public bool CastsShadow { get; init; }

        /// <summary>Those at the same place keep their order from frame to frame.</summary>
        public int Number { get; init; }

        /// <summary>What is left out if nobody wants to see such things.</summary>
        public FramePart Part => Mesh is null ? FramePart.Sparks
            : Material.Shader == Shader.Statue ? FramePart.Statues : FramePart.Room;

        /// <summary>Solid ones come first: depth puts them in order, and a room has a higher one than who stands in it.</summary>
        public int Layer => Material.Blend == Blend.Opaque ? int.MinValue / 2 + Order : Order;

        /// <summary>Solid ones near to far, which saves painting what is hidden; the others far to near.</summary>
        public float Rank => Material.Blend == Blend.Opaque ? Distance : -Distance;
    }
}
