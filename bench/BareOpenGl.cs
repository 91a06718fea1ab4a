/*
 * Draws the rectangles of a QuadBatch again with plain instanced OpenGL calls, so that a benchmark
 * can set the batch's cost beside them. Take must run while the batch still holds its quads; it
 * copies them into records and keeps the runs. Draw then uploads those records once and issues one
 * instanced call for each run, with one of the two programs that the constructor built. The
 * records and runs stay until the next Take, so Draw can be timed by itself.
 */
using System.Diagnostics;
using Qov.Engine;
using Silk.NET.OpenGL;
using Texture = Qov.Engine.Texture;

namespace Qov.Bench;

/// <summary>The yardstick: the same rectangles by the shortest way, from a buffer that is already filled.</summary>
sealed unsafe class BareOpenGl
{
    /// <summary>
    /// The four corners come from gl_VertexID alone: 0 to 3 give (0,0), (1,0), (0,1), (1,1), a
    /// triangle strip. Pixels are mapped for a target of 1600 by 900 with y downwards, so (800,
    /// 450) lands at the centre, (0, 0).
    /// </summary>
    const string Vertex = """
        #version 330 core
        layout(location = 0) in vec4 box; layout(location = 1) in vec4 part; layout(location = 2) in vec4 tint; layout(location = 3) in vec4 line;
        out vec2 uv; out vec4 color; out vec4 outline;
        void main() {
            vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1), p = box.xy + box.zw * corner;
            uv = mix(part.xy, part.zw, corner); color = tint; outline = line;
            gl_Position = vec4(p.x / 800.0 - 1.0, 1.0 - p.y / 450.0, 0.0, 1.0);
        }
        """;

    const string Head = "#version 330 core\nin vec2 uv; in vec4 color; in vec4 outline; out vec4 result; uniform sampler2D picture;\n";

    readonly GL gl;
    readonly uint array, buffer, pictures, glyphs;
    readonly List<QuadRun> runs = [];
    Record[] records = [];
    int count;

    /// <summary>
    /// Laid out as the attribute pointers in Draw expect: 16 bytes of floats, 8 of texture edges,
    /// then 4 for each colour, 32 in all. A changed field needs changed offsets there.
    /// </summary>
    record struct Record(float X, float Y, float Width, float Height, ushort Left, ushort Top, ushort Right, ushort Bottom, uint Color,
        uint Outline);

    /// <summary>
    /// A divisor of 1 moves each attribute on once per rectangle, not once per corner.
    /// </summary>
    public BareOpenGl(GL gl)
    {
        this.gl = gl;
        pictures = Program("void main() { result = texture(picture, uv) * color; }");
        glyphs = Program("void main() { vec2 t = texture(picture, uv).rg; vec4 c = color * t.r; result = c + outline * (t.g * (1.0 - c.a)); }");
        array = gl.GenVertexArray();
        buffer = gl.GenBuffer();
        gl.BindVertexArray(array);
        for (uint i = 0; i < 4; i++)
        {
            gl.EnableVertexAttribArray(i);
            gl.VertexAttribDivisor(i, 1);
        }
    }

    /// <summary>Copies what a batch is about to draw.</summary>
    public void Take(ReadOnlySpan<Quad> quads, IReadOnlyList<QuadRun> from, out double milliseconds)
    {
        long start = Stopwatch.GetTimestamp();
        // The array only grows, so later frames of the same size allocate no records; count tells
        // how much of it is valid.
        if (records.Length < quads.Length)
            records = new Record[quads.Length];
        count = quads.Length;
        for (int i = 0; i < count; i++)
        {
            ref readonly Quad q = ref quads[i];
            // Only the X of one axis and the Y of the other are kept, so the copy describes
            // upright rectangles.
            records[i] = new Record(q.Origin.X, q.Origin.Y, q.AxisX.X, q.AxisY.Y, q.Left, q.Top, q.Right, q.Bottom, q.Color,
                q.OutlineColor);
        }
        runs.Clear();
        runs.AddRange(from);
        milliseconds = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    public void Draw(GraphicsDevice device)
    {
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferData<Record>(BufferTargetARB.ArrayBuffer, records.AsSpan(0, count), BufferUsageARB.StreamDraw);
        foreach (var run in runs)
        {
            gl.UseProgram(run.Kind == QuadKind.Glyph ? glyphs : pictures);
            gl.BindTexture(TextureTarget.Texture2D, run.Texture?.Gpu?.Id ?? device.Quads.GlyphTexture);
            if (run.Clip is { } clip)
            {
                gl.Enable(EnableCap.ScissorTest);
                // OpenGL counts scissor rows from the bottom: a clip whose bottom is at 600 starts
                // at 900 - 600 = 300.
                gl.Scissor((int)clip.X, (int)(900 - clip.Bottom), (uint)clip.Width, (uint)clip.Height);
            }
            uint size = (uint)sizeof(Record);
            // The pointers are moved to the run's first record instead of passing a first
            // instance: a run that starts at 10 begins at byte 320.
            nint at = run.Start * sizeof(Record);
            gl.VertexAttribPointer(0, 4, VertexAttribPointerType.Float, false, size, (void*)at);
            gl.VertexAttribPointer(1, 4, VertexAttribPointerType.UnsignedShort, true, size, (void*)(at + 16));
            gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)(at + 24));
            gl.VertexAttribPointer(3, 4, VertexAttribPointerType.UnsignedByte, true, size, (void*)(at + 28));
            gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)run.Count);
            gl.Disable(EnableCap.ScissorTest);
        }
    }

    uint Program(string main)
    {
        uint program = gl.CreateProgram();
        foreach (var (type, source) in new[] { (ShaderType.VertexShader, Vertex), (ShaderType.FragmentShader, Head + main) })
        {
            uint shader = gl.CreateShader(type);
            gl.ShaderSource(shader, source);
            gl.CompileShader(shader);
            gl.AttachShader(program, shader);
        }
        gl.LinkProgram(program);
        return program;
    }
}
