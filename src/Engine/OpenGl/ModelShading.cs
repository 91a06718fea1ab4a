/*
 * Finds or builds the shader program for a material and fills in its values. In each frame Begin
 * stores the view, the camera and the lights, which Use and SetLamps read later. ProgramOf or
 * ShadowOf then picks a program, compiled on first demand and kept from then on; Use makes it
 * current, and Set, SetBones and SetLamps add what belongs to one material or figure. Extra
 * textures go to unit 1 (stone or second layer) and unit 2 (mirrored hall).
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Qov.Engine;

/// <summary>What a program of the material shaders is made for.</summary>
[Flags]
enum ShadingForm
{
    Rigid = 0, Skinned = 1, Spark = 2, Shadow = 4,

    /// <summary>A figure with a picture on it, and one under a grey crust: the others are spared what only these need.</summary>
    Painted = 8, Crusted = 16,
}

/// <summary>The programs of the material shaders, and the values that they get.</summary>
sealed class ModelShading(GraphicsDevice device)
{
    readonly GL gl = device.Gl;
    readonly Dictionary<(int, string), ShaderProgram> programs = []; // enums as keys would take memory each time
    readonly Texture white = Texture.FromPixels(1, 1, [255, 255, 255, 255], "white");
    readonly Vector4[] lamps = new Vector4[Lights.MostLamps], lampColors = new Vector4[Lights.MostLamps];
    readonly float[] bones = new float[ModelShaders.MostBones * 12];
    Viewpoint view;
    Matrix4x4 camera;
    Lights lights = new();

    public void Begin(in Viewpoint view, Lights lights)
    {
        this.view = view;
        this.lights = lights;
        camera = view.View * view.Projection;
        if (device.Up < 0)
            camera *= Matrix4x4.CreateScale(1, -1, 1);
        // Each turn swaps the nearest of the remaining lamps into place i, so the front of the
        // list holds what SetLamps will read. This reorders the caller's own list.
        if (lights.Lamps.Count > Lights.MostLamps) // only where there are too many does it matter which
            for (int i = 0; i < Lights.MostLamps; i++)
                BringNearest(lights.Lamps, i);
    }

    public ShaderProgram ProgramOf(Material material, ShadingForm form)
    {
        if (material.Shader == Shader.Statue)
        {
            if (material.Texture is not null)
                form |= ShadingForm.Painted;
            // The shader multiplies all that the crust does by _Crust.x, so at 0 the cheaper
            // program gives the same picture.
            if (material.GetVector("_Crust").X != 0)
                form |= ShadingForm.Crusted;
        }
        return Find(material.Shader, form, material.Defines);
    }

    public ShaderProgram ShadowOf(ShadingForm form) => Find(default, form | ShadingForm.Shadow, "");

    /// <summary>Makes it the one that draws, with the camera and the lights of this frame.</summary>
    public void Use(ShaderProgram program)
    {
        program.Use();
        program.Set("camera", camera);
        program.Set("eye", new Vector4(view.Position, 1));
        program.Set("shown", new Vector4(view.Outlook.Point, view.Outlook.Width));
        program.Set("hero", view.Outlook.Hero is { } hero ? new Vector4(hero, 1) : default);
        program.Set("sun", new Vector4(-Vector3.Normalize(lights.Direction), 0));
        program.Set("sunColor", lights.Color.Premultiplied);
        program.Set("ambient", lights.Ambient.Premultiplied * view.RoomLight);
        program.Set("roomLight", view.RoomLight);
        var fog = lights.Fog;
        program.Set("fogColor", new Vector4(fog.R, fog.G, fog.B, fog.A));
        // The shader computes (distance - x) * y: fog from 10 to 30 gives y = 0.05, so a point 20
        // away gets 0.5. The lower bound avoids a division by zero where start and end meet.
        program.Set("fog", new Vector4(lights.FogStart, 1 / Math.Max(0.01f, lights.FogEnd - lights.FogStart), 0, 0));
        // A direction of (0.6, -0.8, 0) gives 0.75 sideways for each unit of height. Y is set to
        // -1 whatever the divisor was, so that a point 2 above the ground still lands on it, 1.5
        // aside.
        var ray = lights.Direction / Math.Max(0.35f, -lights.Direction.Y); // a low sun throws no endless shadows
        program.Set("ray", new Vector4(ray.X, -1, ray.Z, lights.Ground));
        program.Set("shadow", lights.Shadow.Premultiplied);
    }

    public void Set(ShaderProgram program, Material material, bool isFlat)
    {
        // A program keeps its values from one material to the next, so what this material lacks
        // must be set back to its default.
        foreach (var (name, value) in ModelShaders.Values)
            program.Set(name, material.Values.TryGetValue(name, out Vector4 own) ? own : value);
        // With 0, the shader's finish gives out colour without opacity, and fog dims it instead of
        // covering it.
        program.Set("opaque", material.Blend == Blend.Light ? 0f : 1f);
        device.Bind(material.Texture ?? white);
        if (material.Shader == Shader.Statue)
        {
            device.Bind(material.GetTexture("_StoneTex") ?? StonePattern.Texture, 1);
            // This changes the texture bound to the active unit, so it has to come after the stone
            // is bound and before the hall is.
            if (device.IsSoftware) // this costs most of all that a statue asks of it
                gl.TexParameter(TextureTarget.Texture2D, TextureParameterName.TextureMinFilter, (int)(QualitySettings.Has(
                    FramePart.GrainOfOneSize) ? TextureMinFilter.LinearMipmapNearest : TextureMinFilter.LinearMipmapLinear));
            device.Bind(MirroredHall.Texture, 2);
        }
        else if (material.GetTexture("_Texture2") is { } second)
            device.Bind(second, 1);
        gl.DepthMask(material.Blend == Blend.Opaque);
        if (material.TwoSided || isFlat)
            gl.Disable(EnableCap.CullFace);
        else
            gl.Enable(EnableCap.CullFace);
    }

    public void SetBones(ShaderProgram program, ReadOnlySpan<Matrix4x4> palette)
    {
        // Each row of three becomes one column of the shader's mat4x3; the fourth column is
        // dropped, as (0, 0, 0, 1) is implied. A palette longer than MostBones doesn't fit and
        // throws.
        for (int i = 0; i < palette.Length; i++)
        {
            ref readonly Matrix4x4 m = ref palette[i];
            ((ReadOnlySpan<float>)[m.M11, m.M12, m.M13, m.M21, m.M22, m.M23, m.M31, m.M32, m.M33, m.M41, m.M42, m.M43])
                .CopyTo(bones.AsSpan(i * 12));
        }
        program.SetBones("palette", bones.AsSpan(0, palette.Length * 12));
    }

    ShaderProgram Find(Shader shader, ShadingForm form, string defines)
    {
        // The form fills the low 16 bits, so its flags must stay below 65536. Skinned | Painted is
        // 9 and yields the words SKINNED and PAINTED, which the shader sources test by these very
        // names.
        var key = ((int)shader << 16 | (int)form, defines);
        if (!programs.TryGetValue(key, out ShaderProgram? program))
        {
            string words = defines;
            foreach (var part in (ReadOnlySpan<ShadingForm>)[ShadingForm.Skinned, ShadingForm.Spark, ShadingForm.Shadow,
                ShadingForm.Painted, ShadingForm.Crusted])
                if ((form & part) != 0)
                    words += $"#define {part.ToString().ToUpperInvariant()}\n";
            if (shader == Shader.Plain)
                words += "#define PLAIN\n";
            string fragment = (form & ShadingForm.Shadow) != 0 ? ModelShaders.Shadow : ModelShaders.Fragment(shader);
            programs.Add(key, program = new ShaderProgram(gl, ModelShaders.Vertex, fragment, words));
            program.Use();
            // Units are stored in the program, so once is enough. Two samplers can share unit 1
            // because no fragment source reads both.
            program.Set("_StoneTex", 1);
            program.Set("_Texture2", 1);
            program.Set("_HallTex", 2);
        }
        return program;
    }

    /// <summary>Only the lamps that reach a figure cost anything.</summary>
    public void SetLamps(ShaderProgram program, in Ball figure)
    {
        int count = 0;
        for (int i = 0; i < Math.Min(lights.Lamps.Count, Lights.MostLamps); i++)
        {
            var lamp = lights.Lamps[i];
            // With a range of 5 and a radius of 1, a lamp 7 away is skipped. Entries from count on
            // may be left from an earlier figure; the shader stops at lampCount.
            if (Vector3.Distance(lamp.Position, figure.Center) > lamp.Range + figure.Radius)
                continue;
            lamps[count] = new Vector4(lamp.Position, 1 / lamp.Range);
            lampColors[count++] = lamp.Color.Premultiplied;
        }
        program.Set("lamps", lamps);
        program.Set("lampColors", lampColors);
        program.Set("lampCount", count);
    }

    /// <summary>The nearest from this place on comes to it.</summary>
    void BringNearest(List<Lamp> all, int place)
    {
        int nearest = place;
        for (int i = place + 1; i < all.Count; i++)
            if (Vector3.DistanceSquared(all[i].Position, view.Position) < Vector3.DistanceSquared(all[nearest].Position, view.Position))
                nearest = i;
        (all[place], all[nearest]) = (all[nearest], all[place]);
    }
}
