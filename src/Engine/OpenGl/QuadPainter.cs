/*
 * Turns a span of quads and a list of runs over it into OpenGL draws, one instanced four-corner
 * strip for each run whose clip isn't empty. Draw uploads the quads and the changed rows of the
 * glyph atlas first, then walks the runs in order and changes scissor, program, fade and texture
 * only where a run needs it. PointAt then moves the vertex attributes to the run's first quad. The
 * four fragment shaders share one vertex shader and read the quad's effect bytes each in their own
 * way.
 */
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Qov.Engine;

/// <summary>Draws runs of quads: one upload for all, one call for each run.</summary>
sealed unsafe class QuadPainter
{
    /// <summary>
    /// gl_VertexID 0 to 3 gives the corners (0,0), (1,0), (0,1) and (1,1), so the strip needs no
    /// vertex data of its own. Locations and sizes of the inputs must agree with PointAt.
    /// </summary>
    const string Vertex = """
        layout(location = 0) in vec4 place;    // origin, axis x
        layout(location = 1) in vec2 axisY;
        layout(location = 2) in vec4 part;
        layout(location = 3) in vec4 top;
        layout(location = 4) in vec4 bottom;
        layout(location = 5) in vec4 line;
        layout(location = 6) in vec4 effect;
        uniform vec4 view;                     // from pixels to the target: scale, offset
        out vec2 uv;
        out vec2 corner;
        out vec4 color;
        flat out vec4 outline;
        flat out vec4 extra;
        flat out vec2 size;
        out float height;                      // in pixels, from above
        void main() {
            corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
            uv = mix(part.xy, part.zw, corner);
            color = mix(top, bottom, corner.y);
            outline = line;
            extra = effect;
            size = vec2(length(place.zw), length(axisY));
            vec2 at = place.xy + place.zw * corner.x + axisY * corner.y;
            height = at.y;
            gl_Position = vec4(at * view.xy + view.zw, 0.0, 1.0);
        }
        """;

    /// <summary>
    /// A length of 0 turns that end off, so ends of zero leave the quad whole. With x = 100 and y =
    /// 20, a pixel at height 110 keeps (110 - 100) / 20 = 0.5.
    /// </summary>
    const string Head = """
        in vec2 uv;
        in vec2 corner;
        in vec4 color;
        flat in vec4 outline;
        flat in vec4 extra;
        flat in vec2 size;
        in float height;
        uniform sampler2D picture;
        uniform vec4 ends;                     // above x and below z nothing is left; over y and w pixels it fades out
        out vec4 result;
        float within() {
            float top = ends.y > 0.0 ? clamp((height - ends.x) / ends.y, 0.0, 1.0) : 1.0;
            return ends.w > 0.0 ? min(top, clamp((ends.z - height) / ends.w, 0.0, 1.0)) : top;
        }

        """;

    /// <summary>
    /// extra.x takes away alpha but leaves rgb: at 1, a blend for premultiplied colours adds the
    /// picture to what is below instead of covering it.
    /// </summary>
    const string Picture = Head + """
        void main() {
            vec4 c = texture(picture, uv) * color;
            result = vec4(c.rgb, c.a * (1.0 - extra.x)) * within();
        }
        """;

    /// <summary>
    /// Red is the fill and green the outline, which gets only what the fill leaves: with c.a at
    /// 0.75 and full green, a quarter of the outline shows.
    /// </summary>
    const string Glyph = Head + """
        void main() {
            vec2 ink = texture(picture, uv).rg;
            vec4 c = color * ink.r;
            c += outline * (ink.g * (1.0 - c.a));
            result = vec4(c.rgb, c.a * (1.0 - extra.x)) * within();
        }
        """;

    /// <summary>
    /// away is the distance to the rounded edge, negative inside. Radius and softness come back
    /// from their bytes in whole pixels, line in eighths, so a byte of 16 gives 2 pixels. Such a
    /// line is full at away = -1, half at -2 and gone at -3, so it lies inside the edge. Zero
    /// softness skips the edge and fills the whole quad.
    /// </summary>
    const string Box = Head + """
        void main() {
            float radius = extra.y * 255.0, soft = max(extra.z * 255.0, 0.001), line = extra.w * 31.875;
            vec2 half_ = size * 0.5 - soft * 0.5;
            vec2 d = abs((corner - 0.5) * size) - half_ + radius;
            float away = length(max(d, 0.0)) + min(max(d.x, d.y), 0.0) - radius;
            float cover = extra.z > 0.0 ? smoothstep(0.5, -0.5, away / soft) : 1.0;
            vec4 c = mix(color, outline + color * (1.0 - outline.a), clamp(line + away + 0.5, 0.0, 1.0) * min(line, 1.0));
            // Long dark gradients would show their steps.
            float grain = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))) - 0.5;
            result = vec4(c.rgb + grain / 255.0 * c.a, c.a * (1.0 - extra.x)) * cover * within();
        }
        """;

    /// <summary>
    /// turn runs from 0 to 1 around the centre, starting where corner.y is least; extra.w reverses
    /// it. share is 16 bits in two bytes, the high one first: 128 and 0 give 32768 / 65535, about
    /// half. edge is the length of the circle through this pixel, so the cut is about one pixel
    /// soft at any distance.
    /// </summary>
    const string Sector = Head + """
        void main() {
            vec2 from = corner - 0.5;
            float turn = atan(from.x, -from.y) / 6.2831853;
            turn = extra.w > 0.5 ? fract(1.0 - turn) : fract(1.0 + turn);
            float share = (extra.y * 65280.0 + extra.z * 255.0) / 65535.0;
            float edge = length(from * size) * 6.2831853;
            vec4 c = texture(picture, uv) * color * clamp((share - turn) * edge + 0.5, 0.0, 1.0);
            result = vec4(c.rgb, c.a * (1.0 - extra.x)) * within();
        }
        """;

    readonly GraphicsDevice device;
    /// <summary>
    /// Draw indexes this by the number of a run's QuadKind, so the order in the constructor must
    /// follow that enum.
    /// </summary>
    readonly ShaderProgram[] programs;
    readonly uint array, buffer, glyphs;
    bool glyphsUploaded;

    public QuadPainter(GraphicsDevice device)
    {
        this.device = device;
        var gl = device.Gl;
        programs = [.. new[] { Picture, Glyph, Box, Sector }.Select(fragment => new ShaderProgram(gl, Vertex, fragment))];
        array = gl.GenVertexArray();
        buffer = gl.GenBuffer();
        glyphs = gl.GenTexture();
        gl.BindVertexArray(array);
        // The vertex array remembers these settings. A divisor of 1 moves each attribute on per
        // quad, not per corner. The pointers wait for PointAt, as they differ from run to run.
        for (uint i = 0; i < 7; i++)
        {
            gl.EnableVertexAttribArray(i);
            gl.VertexAttribDivisor(i, 1);
        }
    }

    public uint GlyphTexture => glyphs;

    public void Draw(ReadOnlySpan<Quad> quads, List<QuadRun> runs)
    {
        var gl = device.Gl;
        gl.Disable(EnableCap.DepthTest);
        gl.Disable(EnableCap.CullFace);
        gl.BindVertexArray(array);
        gl.BindBuffer(BufferTargetARB.ArrayBuffer, buffer);
        gl.BufferData(BufferTargetARB.ArrayBuffer, quads, BufferUsageARB.StreamDraw);
        UploadGlyphs();

        // At 800 pixels wide, x = 0 goes to -1 and x = 800 to 1. With Up at 1, y = 0 goes to 1 and
        // the full height to -1; an Up of -1 turns this over.
        var view = new System.Numerics.Vector4(2f / device.Width, -2f / device.Height * device.Up, -1, device.Up);
        foreach (var program in programs)
        {
            program.Use();
            program.Set("view", view);
            // A program keeps its uniforms between calls, so the last call's fade must go; the
            // comparison in the loop counts on starting from zero.
            program.Set("ends", System.Numerics.Vector4.Zero);
        }

        Rect? clip = null;
        int kind = -1;
        Span<SoftEnds> ends = stackalloc SoftEnds[programs.Length]; // as each program knows them
        foreach (var run in CollectionsMarshal.AsSpan(runs))
        {
            if (run.Clip is { IsEmpty: true })
                continue;
            if (run.Clip != clip)
                device.SetScissor(clip = run.Clip);
            if ((int)run.Kind != kind)
                programs[kind = (int)run.Kind].Use();
            // Compared per program, since each holds its own copy. This must follow Use, because
            // Set writes to the program in use.
            if (run.Ends != ends[kind])
            {
                var (top, topLength, bottom, bottomLength) = ends[kind] = run.Ends;
                programs[kind].Set("ends", new System.Numerics.Vector4(top, topLength, bottom, bottomLength));
            }
            // A box without a texture leaves the last one bound, since its shader samples nothing.
            if (run.Texture != null)
                device.Bind(run.Texture);
            else if (run.Kind == QuadKind.Glyph)
                gl.BindTexture(TextureTarget.Texture2D, glyphs);
            PointAt(run.Start);
            gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)run.Count);
        }
        // The next call starts with clip at null and so takes for granted that no scissor is left
        // on.
        if (clip != null)
            device.SetScissor(null);
    }

    /// <summary>OpenGL 3.3 cannot begin at a later record by itself.</summary>
    void PointAt(int first)
    {
        var gl = device.Gl;
        nint at = first * sizeof(Quad);
        gl.VertexAttribPointer(0, 4, VertexAttribPointerType.Float, false, (uint)sizeof(Quad), (void*)at);
        gl.VertexAttribPointer(1, 2, VertexAttribPointerType.Float, false, (uint)sizeof(Quad), (void*)(at + 16));
        gl.VertexAttribPointer(2, 4, VertexAttribPointerType.UnsignedShort, true, (uint)sizeof(Quad), (void*)(at + 24));
        // Four byte colours at offsets 32, 36, 40 and 44, scaled so that 255 reads as 1.
        for (uint i = 3; i < 7; i++)
            gl.VertexAttribPointer(i, 4, VertexAttribPointerType.UnsignedByte, true, (uint)sizeof(Quad),
                (void*)(at + 32 + (nint)(i - 3) * 4));
    }

    void UploadGlyphs()
    {
        var atlas = device.Glyphs;
        var (from, to) = glyphsUploaded ? atlas.Changed : (0, GlyphAtlas.Size);
        // from is the first changed row and to the one after the last, so this means that nothing
        // changed.
        if (from >= to)
            return;
        var gl = device.Gl;
        gl.ActiveTexture(TextureUnit.Texture0);
        gl.BindTexture(TextureTarget.Texture2D, glyphs);
        fixed (byte* pixels = &atlas.Pixels[from * GlyphAtlas.Size * 2])
        {
            if (!glyphsUploaded)
            {
                gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.RG8, GlyphAtlas.Size, GlyphAtlas.Size, 0, PixelFormat.RG,
                    PixelType.UnsignedByte, pixels);
                device.SetSampling(mipmaps: false, repeats: false);
                glyphsUploaded = true;
            }
            else
                gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, from, GlyphAtlas.Size, (uint)(to - from), PixelFormat.RG,
                    PixelType.UnsignedByte, pixels);
        }
        // Marks the atlas as uploaded: from lies beyond to, which the test above takes as empty.
        atlas.Changed = (GlyphAtlas.Size, 0);
    }
}
