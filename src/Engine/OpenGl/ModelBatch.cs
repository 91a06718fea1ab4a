using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Qov.Engine;

/// <summary>Draws meshes as a camera sees them: solid ones first, then what lets light through, from far to near.</summary>
public sealed unsafe class ModelBatch(GraphicsDevice device)
{
    readonly List<Item> items = [];
    readonly List<Matrix4x4> palettes = [];
    readonly List<Spark> sparks = [];
    readonly GpuHandle sparkArray = device.Keep(GpuKind.Array, device.Gl.GenVertexArray());
    readonly GpuHandle sparkBuffer = device.Keep(GpuKind.Buffer, device.Gl.GenBuffer());
    readonly Dictionary<(Shader, Form, string), ShaderProgram> programs = [];
    readonly Texture white = Texture.FromPixels(1, 1, [255, 255, 255, 255], "white");
    readonly Vector4[] lamps = new Vector4[Lights.MostLamps], lampColors = new Vector4[Lights.MostLamps];
    readonly float[] bones = new float[ModelShaders.MostBones * 12];
    Viewpoint view;

    public void Begin(in Viewpoint view)
    {
        this.view = view;
        items.Clear();
        palettes.Clear();
        sparks.Clear();
    }

    /// <summary>Adds a mesh where its matrix puts it. With bones, each of their matrices leads from the mesh's rest to its present pose.</summary>
    public void Add(Mesh mesh, Material material, in Matrix4x4 world, ReadOnlySpan<Matrix4x4> bones = default)
    {
        if (bones.Length > ModelShaders.MostBones)
            throw new ArgumentException($"{mesh.Name} has {bones.Length} bones, {ModelShaders.MostBones} are the most");
        float distance = Vector3.Dot(Vector3.Transform(mesh.Bounds.Center, world) - view.Position, view.Forward);
        items.Add(new Item(mesh, material, world, palettes.Count, bones.Length, distance));
        palettes.AddRange(bones);
    }

    /// <summary>Adds small flat pictures in space, all of one material.</summary>
    internal void Add(ReadOnlySpan<Spark> some, Material material, Vector3 center)
    {
        items.Add(new Item(null, material, Matrix4x4.Identity, sparks.Count, some.Length, Vector3.Dot(center - view.Position, view.Forward)));
        sparks.AddRange(some);
    }

    public void End(Lights lights)
    {
        if (items.Count == 0)
            return;
        GL gl = device.Gl;
        Span<Item> all = CollectionsMarshal.AsSpan(items);
        all.Sort(static (a, b) => a.Rank.CompareTo(b.Rank));
        PlaceLamps(lights);
        UploadSparks();
        gl.Enable(EnableCap.DepthTest);
        gl.DepthFunc(DepthFunction.Lequal);

        Matrix4x4 camera = view.View * view.Projection;
        if (device.Up < 0)
            camera *= Matrix4x4.CreateScale(1, -1, 1);
        ShaderProgram? program = null;
        Material? material = null;
        foreach (ref readonly Item item in all)
        {
            ShaderProgram next = ProgramOf(item.Material, item.Mesh == null ? Form.Spark : item.Count > 0 ? Form.Skinned : Form.Rigid);
            if (next != program)
            {
                program = next;
                material = null;
                program.Use();
                program.Set("camera", camera);
                SetLights(program, lights);
            }
            if (item.Material != material)
                SetMaterial(program, material = item.Material);
            if (item.Mesh == null)
            {
                DrawSparks(item);
                continue;
            }
            program.Set("world", item.World);
            if (item.Count > 0)
                SetBones(program, item);
            bool mirrored = item.World.GetDeterminant() < 0;
            gl.FrontFace(mirrored == device.Up > 0 ? FrontFaceDirection.Ccw : FrontFaceDirection.CW);
            Draw(item.Mesh);
        }
        gl.DepthMask(true);
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
    }

    ShaderProgram ProgramOf(Material material, Form form)
    {
        var key = (material.Shader, form, material.Defines);
        if (!programs.TryGetValue(key, out ShaderProgram? program))
        {
            program = new ShaderProgram(device.Gl, ModelShaders.Vertex, ModelShaders.Fragment(material.Shader), $"#define {form.ToString().ToUpperInvariant()}\n{material.Defines}");
            programs.Add(key, program);
            program.Use();
            program.Set("_StoneTex", 1);
        }
        return program;
    }

    void SetLights(ShaderProgram program, Lights lights)
    {
        program.Set("eye", new Vector4(view.Position, 1));
        program.Set("sun", new Vector4(-Vector3.Normalize(lights.Direction), 0));
        program.Set("sunColor", lights.Color.Premultiplied);
        program.Set("ambient", lights.Ambient.Premultiplied);
        program.Set("lamps", lamps);
        program.Set("lampColors", lampColors);
        Color fog = lights.Fog;
        program.Set("fogColor", new Vector4(fog.R, fog.G, fog.B, fog.A));
        program.Set("fog", new Vector4(lights.FogStart, 1 / Math.Max(0.01f, lights.FogEnd - lights.FogStart), 0, 0));
    }

    void PlaceLamps(Lights lights)
    {
        Array.Clear(lampColors);
        // Only where there are too many does it matter which.
        if (lights.Lamps.Count > Lights.MostLamps)
            lights.Lamps.Sort((a, b) => Vector3.DistanceSquared(a.Position, view.Position).CompareTo(Vector3.DistanceSquared(b.Position, view.Position)));
        for (int i = 0; i < Math.Min(lights.Lamps.Count, Lights.MostLamps); i++)
        {
            lamps[i] = new Vector4(lights.Lamps[i].Position, 1 / lights.Lamps[i].Range);
            lampColors[i] = lights.Lamps[i].Color.Premultiplied;
        }
    }

    void SetMaterial(ShaderProgram program, Material material)
    {
        GL gl = device.Gl;
        foreach ((string name, Vector4 value) in ModelShaders.Values)
            program.Set(name, material.Values.TryGetValue(name, out Vector4 own) ? own : value);
        program.Set("opaque", material.Blend == Blend.Light ? 0f : 1f);
        device.Bind(material.Texture ?? white);
        if (material.Shader == Shader.Statue)
            device.Bind(material.GetTexture("_StoneTex") ?? StonePattern.Texture, 1);
        gl.DepthMask(material.Blend == Blend.Opaque);
        if (material.TwoSided)
            gl.Disable(EnableCap.CullFace);
        else
            gl.Enable(EnableCap.CullFace);
    }

    void SetBones(ShaderProgram program, in Item item)
    {
        ReadOnlySpan<Matrix4x4> palette = CollectionsMarshal.AsSpan(palettes).Slice(item.First, item.Count);
        for (int i = 0; i < palette.Length; i++)
        {
            ref readonly Matrix4x4 m = ref palette[i];
            ((ReadOnlySpan<float>)[m.M11, m.M12, m.M13, m.M21, m.M22, m.M23, m.M31, m.M32, m.M33, m.M41, m.M42, m.M43]).CopyTo(bones.AsSpan(i * 12));
        }
        program.SetBones("palette", bones.AsSpan(0, palette.Length * 12));
    }

    void UploadSparks()
    {
        if (sparks.Count == 0)
            return;
        device.Gl.BindBuffer(BufferTargetARB.ArrayBuffer, sparkBuffer.Id);
        device.Gl.BufferData<Spark>(BufferTargetARB.ArrayBuffer, CollectionsMarshal.AsSpan(sparks), BufferUsageARB.StreamDraw);
    }

    void DrawSparks(in Item item)
    {
        GL gl = device.Gl;
        gl.Disable(EnableCap.CullFace);
        gl.BindVertexArray(sparkArray.Id);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, sparkBuffer.Id);
        nint at = item.First * sizeof(Spark);
        for (uint i = 0; i < 4; i++, at += 12)
        {
            gl.EnableVertexAttribArray(i);
            gl.VertexAttribDivisor(i, 1);
            if (i < 3)
                gl.VertexAttribPointer(i, 3, VertexAttribPointerType.Float, false, (uint)sizeof(Spark), (void*)at);
            else
                gl.VertexAttribPointer(i, 4, VertexAttribPointerType.UnsignedByte, true, (uint)sizeof(Spark), (void*)at);
        }
        gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)item.Count);
        if (!item.Material.TwoSided)
            gl.Enable(EnableCap.CullFace);
    }

    void Draw(Mesh mesh)
    {
        GL gl = device.Gl;
        if (mesh.Array?.Device != device)
            Upload(mesh);
        gl.BindVertexArray(mesh.Array!.Id);
        gl.DrawElements(PrimitiveType.Triangles, (uint)mesh.Triangles.Length, DrawElementsType.UnsignedInt, null);
    }

    void Upload(Mesh mesh)
    {
        GL gl = device.Gl;
        mesh.Array = device.Keep(GpuKind.Array, gl.GenVertexArray());
        mesh.VertexBuffer = device.Keep(GpuKind.Buffer, gl.GenBuffer());
        mesh.TriangleBuffer = device.Keep(GpuKind.Buffer, gl.GenBuffer());
        gl.BindVertexArray(mesh.Array.Id);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, mesh.VertexBuffer.Id);
        gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, mesh.Vertices, BufferUsageARB.StaticDraw);
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, mesh.TriangleBuffer.Id);
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, mesh.Triangles, BufferUsageARB.StaticDraw);
        Field(0, 3, VertexAttribPointerType.Float, false, 0);
        Field(1, 3, VertexAttribPointerType.Float, false, 12);
        Field(2, 2, VertexAttribPointerType.Float, false, 24);
        Field(3, 4, VertexAttribPointerType.UnsignedByte, true, 32);
        Field(4, 4, VertexAttribPointerType.UnsignedByte, false, 36);
        Field(5, 4, VertexAttribPointerType.UnsignedByte, true, 40);

        void Field(uint index, int parts, VertexAttribPointerType type, bool share, nint offset)
        {
            gl.EnableVertexAttribArray(index);
            gl.VertexAttribPointer(index, parts, type, share, (uint)sizeof(Vertex), (void*)offset);
        }
    }

    enum Form { Rigid, Skinned, Spark }

    /// <summary>A mesh with its bones, or, without one, a number of sparks.</summary>
    readonly record struct Item(Mesh? Mesh, Material Material, Matrix4x4 World, int First, int Count, float Distance)
    {
        /// <summary>Solid ones near to far, which saves painting what is hidden; the others after them, far to near.</summary>
        public float Rank => Material.Blend == Blend.Opaque ? Distance - 1e6f : 1e6f - Distance;
    }
}
