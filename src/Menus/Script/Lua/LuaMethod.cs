using GwSystem.GwScript;
using Lua;

namespace Qov;

/// <summary>
/// One thing that a story can ask for. Its arguments go into the fields that <see cref="Parameters"/> names in their order: s1 is
/// <c>strParam1</c>, i2 <c>integerParam2</c>, f3 <c>floatingParam3</c>, b1 <c>boolParam1</c>. Those after a bar may be left out, all
/// together.
/// </summary>
/// <param name="Resumes">The script is to suspend itself after the call, and is resumed when what it asked for is done.</param>
public sealed record LuaMethod(string Parameters, Func<ScriptUICommandData, int> Run, bool Resumes = false)
{
    readonly string[] fields = Parameters.Replace("| ", "").Split(' ', StringSplitOptions.RemoveEmptyEntries);
    readonly int needed = Parameters.Split('|')[0].Split(' ', StringSplitOptions.RemoveEmptyEntries).Length;

    /// <summary>For what answers nothing.</summary>
    public LuaMethod(string parameters, Action<ScriptUICommandData> run, bool resumes = false)
        : this(parameters, data => { run(data); return 0; }, resumes) { }

    /// <summary>As scripts call it. A wrong argument is the script's error.</summary>
    public LuaSandbox.Method Bind() => call => Run(Read(call));

    public ScriptUICommandData Read(LuaFunctionExecutionContext call)
    {
        int given = call.ArgumentCount - 1; // the first is the object
        if (given < needed || given > needed && given < fields.Length)
            throw new LuaRuntimeException(call.State,
                $"{(given < needed ? needed : fields.Length)} arguments are needed, not {Math.Max(0, given)}", 1);
        var data = new ScriptUICommandData();
        for (int i = 0; i < Math.Min(given, fields.Length); i++)
            Set(ref data, fields[i], call, i + 1);
        return data;
    }

    static void Set(ref ScriptUICommandData data, string field, LuaFunctionExecutionContext call, int index)
    {
        switch (field)
        {
            case "s1": data.strParam1 = Text(); break;
            case "s2": data.strParam2 = Text(); break;
            case "s3": data.strParam3 = Text(); break;
            case "i1": data.integerParam1 = Whole(); break;
            case "i2": data.integerParam2 = Whole(); break;
            case "i3": data.integerParam3 = Whole(); break;
            case "f1": data.floatingParam1 = Number(); break;
            case "f2": data.floatingParam2 = Number(); break;
            case "f3": data.floatingParam3 = Number(); break;
            case "f4": data.floatingParam4 = Number(); break;
            case "f5": data.floatingParam5 = Number(); break;
            case "f6": data.floatingParam6 = Number(); break;
            case "b1": data.boolParam1 = call.GetArgument(index).ToBoolean(); break;
            default: throw new ArgumentException($"no parameter is called '{field}'");
        }

        string Text() => call.GetArgument(index).Type == LuaValueType.Nil ? "" : call.GetArgument<string>(index);

        float Number() => (float)call.GetArgument<double>(index);

        int Whole()
        {
            if (call.GetArgument(index).Type == LuaValueType.Boolean)
                return call.GetArgument<bool>(index) ? 1 : 0;
            return (int)Math.Clamp(call.GetArgument<double>(index), int.MinValue, int.MaxValue);
        }
    }
}
