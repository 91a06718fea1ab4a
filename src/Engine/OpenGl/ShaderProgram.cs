/*
 * Compiles a vertex and a fragment shader with the same defines, links them into one OpenGL
 * program and sets its uniforms by name. Each Set finds the location through Place, which asks
 * OpenGL once per name. Use must come before Set, because the values go to whichever program is in
 * use.
 */
using System.Numerics;
using Silk.NET.OpenGL;

namespace Qov.Engine;

/// <summary>A compiled pair of shaders. Values that it does not know are ignored, so that one material suits several.</summary>
sealed unsafe class ShaderProgram
{
    readonly GL gl;
    readonly uint id;
    /// <summary>
    /// Also keeps the -1 of names that the program lacks; OpenGL ignores values sent there.
    /// </summary>
    readonly Dictionary<string, int> places = [];

    public ShaderProgram(GL gl, string vertex, string fragment, string defines = "")
    {
        this.gl = gl;
        id = gl.CreateProgram();
        // Compile attaches to id, so the program must exist already.
        uint first = Compile(ShaderType.VertexShader, vertex, defines), second = Compile(ShaderType.FragmentShader, fragment, defines);
        gl.LinkProgram(id);
        if (gl.GetProgram(id, ProgramPropertyARB.LinkStatus) == 0)
            throw new InvalidOperationException("Shaders do not fit together: " + gl.GetProgramInfoLog(id));
        // Attached shaders are only marked here and go when the program does.
        gl.DeleteShader(first);
        gl.DeleteShader(second);
    }

    public void Use() => gl.UseProgram(id);

    public void Set(string name, float value) => gl.Uniform1(Place(name), value);
    public void Set(string name, int value) => gl.Uniform1(Place(name), value);
    public void Set(string name, Vector3 value) => gl.Uniform3(Place(name), value.X, value.Y, value.Z);
    public void Set(string name, Vector4 value) => gl.Uniform4(Place(name), value.X, value.Y, value.Z, value.W);
    public void Set(string name, in Matrix4x4 value)
    {
        // Sent row by row without transposing, so the shader sees rows as columns and multiplies
        // matrix * vector.
        fixed (float* first = &value.M11)
            gl.UniformMatrix4(Place(name), 1, false, first);
    }

    /// <summary>Matrices without their last column, which is always the same: 12 numbers each.</summary>
    public void SetBones(string name, ReadOnlySpan<float> values)
    {
        // 24 numbers make two matrices, each read as four columns of three.
        fixed (float* first = values)
            gl.UniformMatrix4x3(Place(name), (uint)values.Length / 12, false, first);
    }

    public void Set(string name, ReadOnlySpan<Vector4> values)
    {
        fixed (Vector4* first = values)
            gl.Uniform4(Place(name), (uint)values.Length, (float*)first);
    }

    int Place(string name)
    {
        if (!places.TryGetValue(name, out int place))
            places.Add(name, place = gl.GetUniformLocation(id, name));
        return place;
    }

    uint Compile(ShaderType type, string source, string defines)
    {
        uint shader = gl.CreateShader(type);
        // The version must come first. Defines must end with a line break, so that #line stands
        // alone and errors are counted from the source's own first line.
        gl.ShaderSource(shader, "#version 330 core\n" + defines + "#line 1\n" + source);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
            throw new InvalidOperationException($"{type} does not compile: {gl.GetShaderInfoLog(shader)}");
        gl.AttachShader(id, shader);
        return shader;
    }
}
