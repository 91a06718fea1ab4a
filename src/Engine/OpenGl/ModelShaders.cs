using System.Numerics;

namespace Qov.Engine;

/// <summary>The sources of the material shaders, and the values that a material may set with what they are otherwise.</summary>
static class ModelShaders
{
    public const int MostBones = 64;

    public const string Vertex = """
        #ifdef SPARK
        layout(location = 0) in vec3 center;
        layout(location = 1) in vec3 axisX;
        layout(location = 2) in vec3 axisY;
        layout(location = 3) in vec4 tint;
        #define corner (vec2(gl_VertexID & 1, gl_VertexID >> 1))
        #define position (center + axisX * (corner.x - 0.5) + axisY * (corner.y - 0.5))
        #define normal (cross(axisX, axisY))
        #define uv (vec2(corner.x, 1.0 - corner.y))
        #define world (mat4(1.0))
        #else
        layout(location = 0) in vec3 position;
        layout(location = 1) in vec3 normal;
        layout(location = 2) in vec2 uv;
        layout(location = 3) in vec4 tint;
        layout(location = 4) in vec4 bones;
        layout(location = 5) in vec4 weights;
        uniform mat4 world;
        #endif
        uniform mat4 camera;
        uniform vec4 eye;
        uniform vec4 fog;
        #if defined(SHADOW) || defined(SPARK)
        uniform vec4 ray;      // how far a shadow falls for each unit of height; the ground
        #endif
        #ifdef SPARK
        out float above;       // what stands upright fades towards the ground, which would cut it off in a line
        #endif
        uniform vec4 _MainTex_ST;
        #ifdef PLAIN
        uniform vec4 _Color;
        uniform vec4 _TintColor;
        uniform float roomLight;
        #endif
        #ifdef SKINNED
        uniform mat4x3 palette[64];
        #endif
        out vec3 place;
        out vec3 stone;        // the place on the figure itself, so that its grain moves with it
        out vec3 stoneFace;
        out vec3 face;
        out vec2 at;
        out vec4 color;
        out float away;        // 0 where fog begins, 1 where it is thickest
        void main() {
            stone = position;
            stoneFace = normal;
            vec4 p = vec4(position, 1.0);
            vec3 n = normal;
        #ifdef SKINNED
            ivec4 b = ivec4(bones + 0.5);
            mat4x3 m = palette[b.x] * weights.x + palette[b.y] * weights.y + palette[b.z] * weights.z + palette[b.w] * weights.w;
            p = vec4(m * p, 1.0);
            n = mat3(m) * n;
        #endif
            p = world * p;
        #ifdef SHADOW
            p.xyz += ray.xyz * max(p.y - ray.w, 0.0);
        #endif
            place = p.xyz;
            face = mat3(world) * n;
        #ifdef SPARK
            p.xyz = center;    // it may be larger than a room
            float tall = abs(axisX.y) + abs(axisY.y);
            above = ray.w > 0.0 && center.y > ray.w ? (place.y - ray.w) / clamp(tall * 0.2, 0.001, 0.6) : 1.0;
        #endif
            away = (distance(p.xyz, eye.xyz) - fog.x) * fog.y;
            at = uv * _MainTex_ST.xy + _MainTex_ST.zw;
            color = tint;
        #ifdef PLAIN
            color *= _Color * (_TintColor * 2.0);
        #endif
        #ifdef ROOM
            color.rgb *= roomLight;
        #endif
            gl_Position = camera * vec4(place, 1.0);
        }
        """;

    const string Head = """
        in vec3 place;
        in vec3 stone;
        in vec3 stoneFace;
        in vec3 face;
        in vec2 at;
        in vec4 color;
        in float away;
        uniform sampler2D _MainTex;
        uniform vec4 _Color;
        uniform vec4 _TintColor;
        uniform vec4 eye;
        uniform vec4 fogColor;
        uniform vec4 _Haze;        // how much fog may lie before it
        uniform float opaque;
        out vec4 result;
        vec4 finish(vec4 c) { // whose colours are multiplied with its opacity
            float far = clamp(away, 0.0, 1.0) * fogColor.a * _Haze.x;
            return vec4(mix(c.rgb, fogColor.rgb * (opaque * c.a), far), c.a * opaque);
        }

        """;

    const string Statue = Head + """
        uniform sampler2D _StoneTex;
        uniform sampler2D _HallTex;    // what a polished ball would mirror
        uniform vec4 _ShadeColor;
        uniform vec4 _RimColor;        // of light that has been inside the stone, where light turns to shade
        uniform vec4 _HollowColor;     // what has gathered in hollows
        uniform vec4 _GlowColor;
        uniform vec4 _Gloss;       // how much of the hall it mirrors, how blurred, how much as metal does, how much more at its edges
        uniform vec4 _Grain;       // size, strength, 1 for what glows all over, 1 if the mesh says where it has cracks
        uniform vec4 sun;          // towards the light
        uniform vec4 sunColor;
        uniform vec4 ambient;
        uniform vec4 _Crust;       // 1 under an old grey surface, how much light breaks through it, and up to which height it is off
        uniform vec4 _LightColor;  // the colour of the light on this figure alone
        uniform vec4 _DitherAlpha; // below 1 it fades, pixel by pixel
        uniform vec4 lamps[4];     // place, 1 / range
        uniform vec4 lampColors[4];
        uniform int lampCount;
        void main() {
            if (_DitherAlpha.x < fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))))
                discard;
            vec3 n = normalize(gl_FrontFacing ? face : -face), toEye = normalize(eye.xyz - place);
            vec3 side = stoneFace * stoneFace;
            side *= side;
            side /= side.x + side.y + side.z;
            vec3 p = stone * _Grain.x;
            vec4 grain = texture(_StoneTex, p.zy) * side.x + texture(_StoneTex, p.xz) * side.y + texture(_StoneTex, p.xy) * side.z;

            // The tint's red tells how deep in a hollow it is; its fourth part how much light from above gets there.
            float open = color.a;
            vec4 paint = _Color * vec4(color.rgb, 1.0) * (_TintColor * 2.0);
        #ifdef PAINTED
            paint *= texture(_MainTex, at);
        #endif
            vec3 base = paint.rgb * (1.0 + (grain.r - 0.5) * _Grain.y);
            base = mix(base, _HollowColor.rgb * color.r, _HollowColor.a * smoothstep(0.8, 0.45, color.r));

            vec4 gloss = _Gloss;
        #ifdef CRUSTED
            float edgeOfCrust = place.y + (grain.r + grain.b - 0.8) * 0.3 - _Crust.z;
            float crust = _Crust.x * smoothstep(-0.01, 0.01, edgeOfCrust);
            base = mix(base, vec3(0.62, 0.63, 0.68) * (0.4 + 1.1 * grain.r) * (0.5 + 0.5 * open), crust);
            gloss *= vec4(1.0 - crust, 1.0, 1.0 - crust, 1.0 - crust);
            if (_Crust.y > 0.0) // it breaks into smaller pieces than the stone below
                grain.gb = max(grain.gb, texture(_StoneTex, p.xy * 2.3 + p.z).gb * smoothstep(0.1, 0.5, side.z) * crust);
        #else
            const float crust = 0.0;
        #endif

            float lit = smoothstep(-0.2, 0.95, dot(n, sun.xyz)) * open;
            vec3 air = mix(ambient.rgb, vec3(dot(ambient.rgb, vec3(0.33))), 0.5); // white marble doesn't turn blue at night
            vec3 sky = air * (0.75 + 0.55 * n.y) * (0.35 + 0.65 * open);
            vec3 c = base * (_ShadeColor.rgb * sky * 1.25 + sunColor.rgb * lit * 1.02 * (1.0 - 0.45 * gloss.z));
            c += base * _RimColor.rgb * lit * (1.0 - lit) * 0.22;
            c += base * air * max(dot(n, toEye), 0.0) * (1.0 - lit) * 0.4; // a face is never lost in the dark

            for (int i = 0; i < lampCount; i++) {
                vec3 to = lamps[i].xyz - place;
                float near = max(0.0, 1.0 - length(to) * lamps[i].w);
                c += base * lampColors[i].rgb * near * near * smoothstep(-0.4, 1.0, dot(n, normalize(to))) * (0.4 + 0.6 * open);
            }

            // The hall turns with the eye: its windows are always on the left.
            vec3 mirror = reflect(-toEye, n);
            vec2 aside = normalize(vec2(-toEye.z, toEye.x) + vec2(0.0001, 0.0));
            vec2 ball = vec2(dot(mirror.xz, aside), mirror.y) * 0.49 + 0.5;
            float edge = 1.0 - max(dot(n, toEye), 0.0);
            edge *= edge * edge * (1.0 - 0.85 * max(n.y, 0.0)); // else what lies flat shines
            vec3 hall = texture(_HallTex, ball, _Gloss.y).rgb;
            c += hall * mix(vec3(1.0), base * 1.45, gloss.z) * (gloss.x + edge * gloss.w) * (0.3 + 0.7 * open);
            c *= _LightColor.rgb;
            c /= 1.0 + max(c - 0.75, 0.0) * 0.6; // white marble keeps its form in full light

            // The stone is burnt along a crack; the crack itself is nearly white inside.
            float glow = mix(_GlowColor.a * mix(grain.a, at.x, _Grain.w), _Crust.y, crust), halo = grain.b * grain.b * glow;
            c *= 1.0 - 0.75 * smoothstep(0.3, 0.8, halo);
            c += _GlowColor.rgb * _GlowColor.rgb * halo * 0.3;
            c = mix(c, _GlowColor.rgb * 1.1 + 0.3, smoothstep(0.3, 0.9, grain.g * glow));
            c = mix(c, _GlowColor.rgb * 1.2 + 0.12, _Grain.z * (1.0 - crust));
        #ifdef CRUSTED
            c += (_GlowColor.rgb + 0.25) * _Crust.x * exp(-edgeOfCrust * edgeOfCrust * 900.0) * 1.6;
        #endif
            result = finish(vec4(c, 1.0) * paint.a);
        }
        """;

    const string Plain = Head + """
        #ifdef GIVES_WAY
        uniform vec4 shown;        // what has to be seen, and how far around it
        uniform vec4 hero;         // where somebody has to be seen down to his feet; w is 0 if nobody has to
        bool thins(float left) { return fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))) > left; }
        float beforeHero() {       // as Outlook.BeforeHero
            vec2 way = eye.xz - hero.xz, to = place.xz - hero.xz;
            float along = dot(to, way) / dot(way, way);
            return hero.w * smoothstep(0.02, 0.05, along) * (1.0 - smoothstep(0.2, 0.3, along))
                * (1.0 - smoothstep(0.7, 1.2, distance(to, way * along)));
        }
        bool hides() {             // as Outlook.Leaves
            if (shown.w <= 0.0)
                return false;
            float others = 1.0 - beforeHero();
            if (place.y < 0.3)
                return thins(others);
            vec3 way = eye.xyz - shown.xyz, to = place - shown.xyz;
            float along = dot(to, way) / dot(way, way);
            if (along < 0.08)
                return thins(others);
            float off = distance(place, shown.xyz + way * along) / (shown.w * (1.0 - along) + 0.3);
            float low = 1.0 - smoothstep(0.5, 0.8, place.y - shown.y), left = max(low, smoothstep(0.6, 1.0, off)); // one sees over it
            left *= 1.0 - smoothstep(0.4, 0.6, along); // right before one's eyes all is in the way, wherever in the picture
            return thins(left * others);
        }
        #endif
        #ifdef SECOND_LAYER
        uniform sampler2D _Texture2;
        uniform vec4 _MainTex_ST;
        uniform vec4 _Texture2_ST;
        #endif
        #ifdef SPARK
        in float above;
        #endif
        void main() {
        #ifdef GIVES_WAY
            if (hides())
                discard;
        #endif
            vec4 c = texture(_MainTex, at);
        #ifdef SECOND_LAYER
            vec2 uv = (at - _MainTex_ST.zw) / _MainTex_ST.xy;
            c *= texture(_Texture2, uv * _Texture2_ST.xy + _Texture2_ST.zw).a;
        #endif
        #ifdef SPARK
            c *= clamp(above, 0.0, 1.0);
        #endif
            result = finish(vec4(c.rgb * color.rgb, c.a) * color.a);
        }
        """;

    public const string Shadow = """
        uniform vec4 shadow;
        uniform vec4 _DitherAlpha;
        out vec4 result;
        void main() {
            if (_DitherAlpha.x < fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))))
                discard;
            result = shadow;
        }
        """;

    public static string Fragment(Shader shader) => shader == Shader.Plain ? Plain : Statue;

    public static readonly (string Name, Vector4 Value)[] Values =
    [
        ("_Color", Vector4.One),
        ("_TintColor", new(0.5f)), // the half is full strength, so that it can also make brighter
        ("_Haze", Vector4.One),
        ("_LightColor", Vector4.One),
        ("_Crust", Vector4.Zero),
        ("_DitherAlpha", Vector4.One),
        ("_MainTex_ST", new(1, 1, 0, 0)),
        ("_Texture2_ST", new(1, 1, 0, 0)),
        ("_ShadeColor", new(0.75f, 0.8f, 1, 1)),
        ("_RimColor", new(0.75f, 0.85f, 1, 1)),
        ("_HollowColor", Vector4.Zero),
        ("_GlowColor", Vector4.Zero),
        ("_Gloss", new(0, 2, 0, 0)),
        ("_Grain", new(0.5f, 0.25f, 0, 0)),
    ];
}
