/*
 * Draws pictures over the present target: plain copies, overlays, the effects of materials, and
 * glow. Nearly all of it goes through Run, which draws one large triangle, while AddGlow draws
 * tiles; both rely on Begin for the state and the picture. FindGlow leaves its result in a small
 * target that AddGlow reads, so it must have run before glow can be added, and it changes the
 * present target on the way. Depth test and culling stay off afterwards, so whoever draws models
 * next has to set them again.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Qov.Engine;

/// <summary>Draws whole pictures through a shader into the present target.</summary>
sealed class PicturePasses
{
    /// <summary>
    /// The numbers 0, 1 and 2 give the corners (-1, -1), (3, -1) and (-1, 3). This one triangle
    /// covers the whole target without a vertex buffer, and what lies outside is clipped. The
    /// factor up is 1 or -1 and decides which way up the picture is read.
    /// </summary>
    const string Vertex = """
        uniform float up;
        out vec2 at;
        void main() {
            vec2 p = vec2((gl_VertexID << 1) & 2, gl_VertexID & 2) * 2.0 - 1.0;
            at = vec2(p.x, p.y * up) * 0.5 + 0.5;
            gl_Position = vec4(p, 0.0, 1.0);
        }
        """;

    // A tile for each few pixels of a small picture; those where it is dark are left out.
    const string Tile = """
        uniform float up;
        uniform sampler2D picture;
        uniform vec4 _Color;
        uniform vec4 step_;    // the size of a tile, and of two of its pixels
        out vec2 at;
        void main() {
            int columns = int(ceil(1.0 / step_.x));
            vec2 first = vec2(gl_InstanceID % columns, gl_InstanceID / columns) * step_.xy;
            vec3 most = vec3(0.0);
            for (float y = 0.0; y <= step_.y + step_.w; y += step_.w)
                for (float x = 0.0; x <= step_.x + step_.z; x += step_.z)
                    most = max(most, textureLod(picture, first + vec2(x, y) - step_.zw * 0.25, 0.0).rgb);
            bool isDark = max(most.r, max(most.g, most.b)) * _Color.r < 0.25 / 255.0;
            at = min(first + vec2(gl_VertexID & 1, gl_VertexID >> 1) * step_.xy, 1.0);
            vec2 p = at * 2.0 - 1.0;
            gl_Position = isDark ? vec4(2.0, 2.0, 0.0, 1.0) : vec4(p.x, p.y * up, 0.0, 1.0);
        }
        """;

    const string Head = """
        in vec2 at;
        uniform sampler2D picture;
        uniform vec4 _Color;
        uniform vec4 step_;
        out vec4 result;

        """;

    const string Copy = Head + "void main() { result = texture(picture, at) * _Color; }";

    /// <summary>
    /// With a shift of 0.25, the pixel at 0.6 reads the picture at 0.35. The one at 0.1 would read
    /// at -0.15, so the two steps make it fully clear instead of repeating the picture's edge.
    /// </summary>
    const string Moved = Head + """
        void main() {
            vec2 p = at - step_.xy;
            result = texture(picture, p) * _Color * step(0.0, p.x) * step(p.x, 1.0);
        }
        """;

    // What is brighter than most things are; colours count more than white does. Four squares of sixteen pixels make one.
    const string Bright = Head + """
        vec3 square(vec2 middle) {
            vec3 c = texture(picture, middle - step_.xy).rgb + texture(picture, middle + step_.xy).rgb
                + texture(picture, middle + step_.zy).rgb + texture(picture, middle - step_.zy).rgb;
            c *= 0.25;
            float most = max(c.r, max(c.g, c.b)), least = min(c.r, min(c.g, c.b));
            return c * smoothstep(0.55, 1.0, most) * (0.25 + 0.75 * (most - least));
        }
        void main() {
            vec2 aside = step_.xy * 2.0;
            result = vec4((square(at - aside) + square(at + aside) + square(at + aside * vec2(1.0, -1.0))
                + square(at + aside * vec2(-1.0, 1.0))) * 0.25, 1.0);
        }
        """;

    // Nine pixels in five looks, each between two pixels.
    const string Soften = Head + """
        void main() {
            vec3 c = texture(picture, at).rgb * 0.227;
            c += (texture(picture, at + step_.xy * 1.385).rgb + texture(picture, at - step_.xy * 1.385).rgb) * 0.316;
            c += (texture(picture, at + step_.xy * 3.231).rgb + texture(picture, at - step_.xy * 3.231).rgb) * 0.0703;
            result = vec4(c, 1.0);
        }
        """;

    /// <summary>
    /// The eight looks go from the pixel towards the centre; at a _SampleDist of 1 they are 0.04 of
    /// the way apart and end short of 0.32. The blurred share grows with the distance from the
    /// centre: at a _Strength of 2 it is half at a distance of 0.25, and all from 0.5 on. The y of
    /// _Center runs against that of the picture's coordinates, hence the 1.0 minus.
    /// </summary>
    const string RadialBlur = Head + """
        uniform vec4 _Center;
        uniform vec4 _SampleDist;
        uniform vec4 _Strength;
        void main() {
            vec2 to = vec2(_Center.x, 1.0 - _Center.y) - at;
            // Each pixel looks at slightly other places, or the copies could be counted.
            float grain = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584))));
            vec4 c = texture(picture, at), sum = vec4(0.0);
            for (int i = 0; i < 8; i++)
                sum += texture(picture, at + to * (_SampleDist.x * 0.04 * (float(i) + grain)));
            result = mix(c, sum * 0.125, clamp(length(to) * _Strength.x, 0.0, 1.0));
        }
        """;

    /// <summary>
    /// Each new channel is a weighted sum of the three old ones plus a constant, kept from falling
    /// below 0. All three are then divided by the same number, which is why the hue stays: with a
    /// brightest part of 0.8 and a _Soft of 1 the divisor is 1.5.
    /// </summary>
    const string ChannelMix = Head + """
        uniform vec4 _Red;
        uniform vec4 _Green;
        uniform vec4 _Blue;
        uniform vec4 _Constant;
        uniform vec4 _Soft;
        void main() {
            vec4 c = texture(picture, at);
            // What would shine brightest is dimmed most, and keeps its hue.
            vec3 mixed = max(vec3(dot(c.rgb, _Red.rgb), dot(c.rgb, _Green.rgb), dot(c.rgb, _Blue.rgb)) + _Constant.rgb, 0.0);
            float most = max(mixed.r, max(mixed.g, mixed.b));
            result = vec4(mixed / (1.0 + max(0.0, most - 0.3) * _Soft.x), c.a);
        }
        """;

    // Two layers of soft noise drift past each other.
    const string ScreenFog = Head + """
        uniform vec4 _Fog;
        uniform vec4 _Drift;
        float dot_(vec2 p) { return fract(sin(dot(p, vec2(12.99, 78.23))) * 43758.5); }
        float noise(vec2 p) {
            vec2 i = floor(p), f = fract(p);
            f = f * f * (3.0 - 2.0 * f);
            return mix(mix(dot_(i), dot_(i + vec2(1.0, 0.0)), f.x), mix(dot_(i + vec2(0.0, 1.0)), dot_(i + vec2(1.0, 1.0)), f.x), f.y);
        }
        void main() {
            vec4 c = texture(picture, at);
            vec2 p = at * vec2(1.78, 1.0);
            float mist = noise((p + _Drift.xy) * 3.0) * 0.6 + noise((p + _Drift.zw) * 7.0) * 0.4;
            float edge = smoothstep(0.22, 0.72, length((at - 0.5) * vec2(1.0, 0.8)));
            result = vec4(mix(c.rgb, _Fog.rgb, _Fog.a * edge * smoothstep(0.25, 0.8, mist)), c.a);
        }
        """;

    /// <summary>
    /// With these defaults an effect leaves the picture as it is: no blur is mixed in, each channel
    /// is made of itself alone, and the fog has no opacity.
    /// </summary>
    static readonly (string Name, Vector4 Value)[] values =
        [("_Color", Vector4.One), ("_Center", new(0.5f)), ("_SampleDist", Vector4.Zero), ("_Strength", Vector4.Zero),
            ("_Red", Vector4.UnitX), ("_Green", Vector4.UnitY), ("_Blue", Vector4.UnitZ), ("_Constant", Vector4.Zero),
            ("_Soft", Vector4.Zero), ("_Fog", Vector4.Zero), ("_Drift", Vector4.Zero)];

    /// <summary>Glow is worked out on a picture that is so much smaller, and added in tiles of so many of its pixels.</summary>
    const int GlowScale = 8, TileSize = 8;

    readonly GraphicsDevice device;
    readonly ShaderProgram copy, tiles, moved, bright, soften, radialBlur, channelMix, screenFog;
    /// <summary>
    /// It holds no attributes, as the shaders work from gl_VertexID and gl_InstanceID alone, but
    /// core OpenGL draws nothing without a bound vertex array.
    /// </summary>
    readonly uint array;
    /// <summary>
    /// The first holds the finished glow between FindGlow and AddGlow; the second only takes the
    /// sideways half of each softening. Both have the same size and are replaced together.
    /// </summary>
    RenderTarget? small, smallSpare;

    public PicturePasses(GraphicsDevice device)
    {
        this.device = device;
        copy = Make(Copy);
        // Has a vertex stage of its own, which places the tiles, and shares the fragment stage
        // with the plain copy.
        tiles = new(device.Gl, Tile, Copy);
        moved = Make(Moved);
        bright = Make(Bright);
        soften = Make(Soften);
        radialBlur = Make(RadialBlur);
        channelMix = Make(ChannelMix);
        screenFog = Make(ScreenFog);
        array = device.Gl.GenVertexArray();

        ShaderProgram Make(string fragment) => new(device.Gl, Vertex, fragment);
    }

    /// <summary>Lays a picture over the whole target.</summary>
    public void Draw(Texture picture)
    {
        copy.Use();
        // The other Draw may have left a different colour here, since it falls back on this
        // program too.
        copy.Set("_Color", Vector4.One);
        Run(copy, picture, blend: false);
    }

    /// <summary>Lays a picture over what is there already.</summary>
    /// <param name="picture">May be clear in places.</param>
    /// <param name="alpha">Its opacity.</param>
    /// <param name="shift">The part of its width that it stands to the right.</param>
    public void Lay(Texture picture, float alpha, float shift = 0)
    {
        moved.Use();
        // All four parts are scaled alike because the colours are already multiplied with their
        // opacity.
        moved.Set("_Color", new Vector4(alpha));
        moved.Set("step_", new Vector4(shift, 0, 0, 0));
        Run(moved, picture, blend: true);
    }

    public void Draw(Texture picture, Material effect)
    {
        var program = effect.Shader switch
        {
            Shader.RadialBlur => radialBlur,
            Shader.ChannelMix => channelMix,
            Shader.ScreenFog => screenFog,
            _ => copy,
        };
        program.Use();
        // Values stay in a program, so whatever this effect doesn't name is set back, or it would
        // inherit it from the effect before.
        foreach (var (name, value) in values)
            program.Set(name, effect.Values.TryGetValue(name, out Vector4 own) ? own : value);
        Run(program, picture, blend: false);
    }

    /// <summary>Lets what is bright in the target shine beyond its edges.</summary>
    public void Glow(RenderTarget target, float strength, float spread)
    {
        FindGlow(target, spread);
        // FindGlow ends with one of its small pictures as the target.
        device.SetTarget(target);
        AddGlow(strength);
    }

    /// <summary>Lays the glow that was found last over the present target, where there is any.</summary>
    public void AddGlow(float strength)
    {
        // Returning here also spares a caller without glow from having called FindGlow, as small
        // may still be null.
        if (strength <= 0)
            return;
        var glow = small!.Texture;
        var pixel = new Vector2(1f / glow.Width, 1f / glow.Height);
        tiles.Use();
        // An opacity of 0 lets the glow add to what is there without covering any of it.
        tiles.Set("_Color", new Vector4(strength, strength, strength, 0));
        // The last two parts are the distance between the vertex stage's looks into a tile, two
        // pixels each way. If the brightest it finds, times the strength, is below a quarter of
        // one colour step of 255, it moves the tile out of view and no pixel of it is drawn.
        tiles.Set("step_", new Vector4(pixel * TileSize, pixel.X * 2, pixel.Y * 2));
        Begin(tiles, glow);
        // Rounded up, so that a partial tile still covers the rest. A target of 1920 by 1080 has a
        // glow of 240 by 135, hence 30 columns and 17 rows; the last row would reach beyond the
        // picture, and the shader cuts it at 1.0.
        int columns = (glow.Width + TileSize - 1) / TileSize, rows = (glow.Height + TileSize - 1) / TileSize;
        device.Gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)(columns * rows));
    }

    /// <summary>Works it out on a small copy: light has no edges.</summary>
    /// <param name="spread">How far it reaches; 1 is usual.</param>
    public void FindGlow(RenderTarget target, float spread)
    {
        // A side shorter than GlowScale would become 0, so at least one pixel is kept.
        int width = Math.Max(1, target.Width / GlowScale), height = Math.Max(1, target.Height / GlowScale);
        // Without a small picture the first comparison is already true, so the second never meets
        // null.
        if (small?.Width != width || small.Height != height)
        {
            small?.Dispose();
            smallSpare?.Dispose();
            small = new RenderTarget(width, height, name: "glow");
            smallSpare = new RenderTarget(width, height, name: "glow");
        }
        // The negative third part gives the shader the other diagonal: it looks at plus and minus
        // (x, y), then at plus and minus (z, y).
        Step(bright, target.Texture, small, new Vector4(1f / target.Width, 1f / target.Height, -1f / target.Width, 0));
        float left = MathF.Pow(Math.Clamp(spread, 0.5f, 3), 2.6f) * 1.25f; // each step of softening adds its square
        // Steps grow by 1.12 pixels a round until the last one takes just what is left. A spread
        // of 1 starts with 1.25 and needs one round; a spread of 2 starts with about 7.58 and
        // takes steps of 1.12, 2.24 and 1.14. Stopping at 0.01 instead of 0 keeps a rounding
        // remainder from costing another round.
        for (int size = 1; left > 0.01f; size++)
        {
            float step = MathF.Min(size * 1.12f, MathF.Sqrt(left));
            left -= step * step;
            // Softening sideways and then upwards spreads light over an area with five looks per
            // pass. A pass can't read the picture it draws into, hence the spare; the second pass
            // brings the result back into small.
            Step(soften, small.Texture, smallSpare!, new Vector4(step / width, 0, 0, 0));
            Step(soften, smallSpare!.Texture, small, new Vector4(0, step / height, 0, 0));
        }
    }

    void Step(ShaderProgram program, Texture from, RenderTarget to, Vector4 step)
    {
        device.SetTarget(to);
        program.Use();
        program.Set("step_", step);
        Run(program, from, blend: false);
    }

    void Run(ShaderProgram program, Texture picture, bool blend)
    {
        // Blending is on after each Run, and a call with blend set counts on finding it so, with
        // the blend function chosen elsewhere.
        if (!blend)
            device.Gl.Disable(EnableCap.Blend);
        Begin(program, picture);
        device.Gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        device.Gl.Enable(EnableCap.Blend);
    }

    void Begin(ShaderProgram program, Texture picture)
    {
        device.Gl.Disable(EnableCap.DepthTest);
        device.Gl.Disable(EnableCap.CullFace);
        program.Set("up", -device.Up);
        device.Bind(picture);
        device.Gl.BindVertexArray(array);
    }
}
