/*
 * Keeps the geometry of models in OpenGL buffers and issues the draw calls. A mesh is uploaded
 * when it is first drawn and then reused, while sparks and ribbons are gathered in two lists for
 * each frame. For these the order is Clear, Add, Upload, then DrawSparks or DrawRibbon with the
 * index that Add returned.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Qov.Engine;

/// <summary>The shapes that models are drawn from: meshes, which stay in the graphics memory, and what is new in each frame.</summary>
sealed unsafe class ModelShapes(GraphicsDevice device)
{
    readonly GL gl = device.Gl;
    readonly List<Spark> sparks = new(4096);
    readonly List<Vertex> ribbons = new(4096);
    readonly uint sparkArray = device.Gl.GenVertexArray(), sparkBuffer = device.Gl.GenBuffer();
    readonly uint ribbonArray = device.Gl.GenVertexArray(), ribbonBuffer = device.Gl.GenBuffer();

    public void Clear()
    {
        sparks.Clear();
        ribbons.Clear();
    }

    /// <summary>Returns where they begin.</summary>
    public int Add(ReadOnlySpan<Spark> some)
    {
        sparks.AddRange(some);
        return sparks.Count - some.Length;
    }

    public int Add(ReadOnlySpan<Vertex> strip)
    {
        ribbons.AddRange(strip);
        return ribbons.Count - strip.Length;
    }

    /// <summary>Copies what was added to the graphics memory.</summary>
    public void Upload()
    {
        if (sparks.Count > 0)
        {
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, sparkBuffer);
            gl.BufferData<Spark>(BufferTargetARB.ArrayBuffer, CollectionsMarshal.AsSpan(sparks), BufferUsageARB.StreamDraw);
        }
        if (ribbons.Count > 0)
        {
            // The array records the buffer that is bound when the pointers are set, so both are
            // bound before PointAtVertices. Sparks need no such step here, as DrawSparks sets
            // their pointers itself.
            gl.BindVertexArray(ribbonArray);
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, ribbonBuffer);
            gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, CollectionsMarshal.AsSpan(ribbons), BufferUsageARB.StreamDraw);
            PointAtVertices();
        }
    }

    public void Draw(Mesh mesh)
    {
        // True for a mesh without an array as well as for one whose array belongs to another
        // device.
        if (mesh.Array?.Device != device)
            Upload(mesh);
        gl.BindVertexArray(mesh.Array!.Id);
        gl.DrawElements(PrimitiveType.Triangles, (uint)mesh.Triangles.Length, DrawElementsType.UnsignedInt, null);
    }

    public void DrawRibbon(int first, int count)
    {
        gl.BindVertexArray(ribbonArray);
        gl.DrawArrays(PrimitiveType.TriangleStrip, first, (uint)count);
    }

    public void DrawSparks(int first, int count)
    {
        gl.BindVertexArray(sparkArray);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, sparkBuffer);
        // The instanced call has no first instance, so the pointers are moved instead: spark
        // number first is read as instance 0. Its fields lie at 0, 12, 24 and 36 bytes. The
        // divisor of 1 advances them once per spark, while gl_VertexID runs from 0 to 3 over the
        // corners.
        nint at = first * sizeof(Spark);
        for (uint i = 0; i < 4; i++, at += 12)
        {
            gl.VertexAttribDivisor(i, 1);
            if (i < 3)
                Field(i, 3, VertexAttribPointerType.Float, false, sizeof(Spark), at);
            else
                Field(i, 4, VertexAttribPointerType.UnsignedByte, true, sizeof(Spark), at);
        }
        gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)count);
    }

    void Upload(Mesh mesh)
    {
        mesh.Array = device.Keep(GpuKind.Array, gl.GenVertexArray());
        mesh.VertexBuffer = device.Keep(GpuKind.Buffer, gl.GenBuffer());
        mesh.TriangleBuffer = device.Keep(GpuKind.Buffer, gl.GenBuffer());
        gl.BindVertexArray(mesh.Array.Id);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, mesh.VertexBuffer.Id);
        gl.BufferData<Vertex>(BufferTargetARB.ArrayBuffer, mesh.Vertices, BufferUsageARB.StaticDraw);
        // The vertex array remembers this binding, so it must be bound already; Draw then needs to
        // bind the array only.
        gl.BindBuffer(BufferTargetARB.ElementArrayBuffer, mesh.TriangleBuffer.Id);
        gl.BufferData<int>(BufferTargetARB.ElementArrayBuffer, mesh.Triangles, BufferUsageARB.StaticDraw);
        PointAtVertices();
    }

    void PointAtVertices()
    {
        // Indices and offsets must match both the fields of Vertex and the locations in
        // ModelShaders.Vertex. Bone numbers aren't normalised, so byte 5 arrives as 5.0; tint and
        // weights are, so 255 arrives as 1.0.
        int size = sizeof(Vertex);
        Field(0, 3, VertexAttribPointerType.Float, false, size, 0);
        Field(1, 3, VertexAttribPointerType.Float, false, size, 12);
        Field(2, 2, VertexAttribPointerType.Float, false, size, 24);
        Field(3, 4, VertexAttribPointerType.UnsignedByte, true, size, 32);
        Field(4, 4, VertexAttribPointerType.UnsignedByte, false, size, 36);
        Field(5, 4, VertexAttribPointerType.UnsignedByte, true, size, 40);
    }

    void Field(uint index, int parts, VertexAttribPointerType type, bool share, int size, nint offset)
    {
        gl.EnableVertexAttribArray(index);
        gl.VertexAttribPointer(index, parts, type, share, (uint)size, (void*)offset);
    }
}
