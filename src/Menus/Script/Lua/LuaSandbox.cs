using Lua;
using Lua.Standard;
using SystemClock = System.Diagnostics.Stopwatch;

namespace GwSystem.GwScript;

/// <summary>
/// Runs a script that was downloaded. It gets Lua's plain libraries and the classes that the game gives it: no files, no system, no
/// further code. A call that doesn't come back is broken off.
/// </summary>
public sealed class LuaSandbox : IDisposable
{
    /// <summary>Does what a script asks, and may answer it.</summary>
    public delegate LuaValue Method(LuaFunctionExecutionContext call);

    /// <summary>
    /// Looks come with each line, so with each round of a loop, and else after so many steps: a text can double in three.
    /// </summary>
    const int StepsBetweenLooks = 30;

    /// <summary>A busy machine makes the plainest story slow: who hangs has also done much in his time, or never ends.</summary>
    const int LongestSeconds = 5, LastSeconds = 15, ManyLooks = 5_000_000;

    const long MostBytes = 256 << 20;

    /// <summary>Letters that string.rep or string.gsub may make: they could fill the memory in one step.</summary>
    const int LongestText = 1 << 20;

    /// <summary>Ways in which a pattern may be tried on a text: each repetition in it multiplies them by the text's length.</summary>
    const double MostTries = 1e8;

    /// <summary>Whoever calls himself is stopped here, before each level has to be left again at great cost.</summary>
    const int DeepestCall = 1000, DeepestCoroutine = 30;

    static readonly string[] forbidden = ["dofile", "loadfile", "load", "collectgarbage"];

    /// <summary>A search can't be broken off, so one that could take for ever isn't begun.</summary>
    const string boundSearches = """
        local check = check
        for _, name in ipairs { 'find', 'match', 'gmatch', 'gsub' } do
            local search = string[name]
            string[name] = function(text, pattern, ...)
                check(text, pattern, ...)
                return search(text, pattern, ...)
            end
        end
        _G.check = nil
        """;

    readonly LuaState state = LuaState.Create();
    readonly long heldBefore = GC.GetTotalMemory(forceFullCollection: false);
    long begun, allocated, unweighed;
    int depth, looks, coroutines;
    string? stopped;

    /// <summary>Hears the number of each line that a script comes to.</summary>
    public Action<int>? LineBegins { get; init; }

    public LuaSandbox()
    {
        state.OpenBasicLibrary();
        state.OpenCoroutineLibrary();
        state.OpenStringLibrary();
        state.OpenTableLibrary();
        state.OpenMathLibrary();
        foreach (string name in forbidden)
            state.Environment[name] = LuaValue.Nil;
        state.Environment["print"] = Function("print", static call =>
        {
            Log.Debug($"script: {string.Join(' ', call.Arguments.ToArray())}");
            return LuaValue.Nil;
        });
        state.MaxCallDepth = DeepestCall;
        state.Environment["coroutine"].Read<LuaTable>()["resume"] = Nested("resume", new CoroutineLibrary().Resume);
        state.Environment["coroutine"].Read<LuaTable>()["wrap"] = Function("wrap", call =>
        {
            var own = call.State.CreateCoroutine(call.GetArgument<LuaFunction>(0));
            return Nested("wrap", (ask, stop) =>
            {
                int count = own.ResumeAsync(ask, stop).GetAwaiter().GetResult(); // the first only says that all went well
                return new(ask.Return(ask.State.Stack.AsSpan()[^(count - 1)..]));
            });
        });
        state.Environment["string"].Read<LuaTable>()["rep"] = Function("rep", Repeat);
        state.Environment["check"] = Function("check", CheckPattern);
        Run(boundSearches, "searches");
        state.SetHook(new LuaFunction("patience", (call, _) =>
        {
            if (LineBegins is not null && call.ArgumentCount > 1 && call.GetArgument(1).TryRead(out int line))
                LineBegins(line);
            Look();
            return new ValueTask<int>(0);
        }), "l", StepsBetweenLooks);
    }

    /// <summary>Makes a class that scripts create objects of, as <c>qov = QOvLua()</c>, and call as <c>qov:wait(1)</c>.</summary>
    public void AddClass(string name, IEnumerable<KeyValuePair<string, Method>> methods)
    {
        var own = new LuaTable();
        foreach (var (method, action) in methods)
            own[method] = Function(method, action);
        var ofObjects = new LuaTable { ["__index"] = own, ["__metatable"] = name };
        var made = new LuaTable
        {
            Metatable = new LuaTable
            {
                ["__index"] = own,
                ["__metatable"] = name,
                ["__call"] = Function(name, _ => new LuaTable { Metatable = ofObjects }),
            },
        };
        state.Environment[name] = made;
    }

    /// <summary>Loads and runs a source. Throws what is wrong with it.</summary>
    /// <param name="name">Stands in messages, before the line.</param>
    public void Run(ReadOnlySpan<char> source, string name)
    {
        var loaded = state.Load(source, "@" + name);
        Complete(() => state.RunAsync(loaded));
    }

    public bool Has(string function) => state.Environment[function].Type == LuaValueType.Function;

    /// <summary>Calls one of the script's own functions. Throws what went wrong in it.</summary>
    public void Call(string function) => Complete(() => state.CallAsync(state.Environment[function], []));

    public void Dispose() => state.Dispose();

    static LuaFunction Function(string name, Method action) => new(name, (call, _) => new ValueTask<int>(call.Return(action(call))));

    /// <summary>Counts the coroutines that wait for one another: each has a stack of its own.</summary>
    LuaFunction Nested(string name, Func<LuaFunctionExecutionContext, CancellationToken, ValueTask<int>> go) => new(name, (call, stop) =>
    {
        if (coroutines == DeepestCoroutine)
            throw new LuaRuntimeException(call.State, "too many coroutines within one another", 1);
        coroutines++;
        try
        {
            return go(call, stop);
        }
        finally
        {
            coroutines--;
        }
    });

    /// <summary>Nothing that a script can call waits, so all is done when the call is back.</summary>
    void Complete<T>(Func<ValueTask<T>> run)
    {
        if (depth++ == 0) // what a script asks for may call it again
        {
            begun = SystemClock.GetTimestamp();
            allocated = GC.GetAllocatedBytesForCurrentThread();
            looks = 0;
            stopped = null;
        }
        try
        {
            Weigh();
            var work = run();
            if (!work.IsCompleted)
                throw new InvalidOperationException("the script suspended its main part; only coroutines may do that");
            work.GetAwaiter().GetResult();
        }
        catch (Exception error) when (stopped is not null && error.Message != stopped) // the interpreter only says that it was stopped
        {
            throw new OperationCanceledException(stopped, error);
        }
        finally
        {
            if (--depth == 0)
                unweighed += GC.GetAllocatedBytesForCurrentThread() - allocated;
        }
    }

    /// <summary>What each call leaves behind may be little, and too much in the end.</summary>
    void Weigh()
    {
        if (unweighed < MostBytes)
            return;
        unweighed = 0;
        if (GC.GetTotalMemory(forceFullCollection: true) - heldBefore > MostBytes)
            throw Stop("the script fills the memory");
    }

    OperationCanceledException Stop(string reason) => new(stopped = reason);

    void Look()
    {
        if (SystemClock.GetElapsedTime(begun).TotalSeconds > (++looks > ManyLooks ? LongestSeconds : LastSeconds))
            throw Stop("the script doesn't come back");
        if (GC.GetAllocatedBytesForCurrentThread() - allocated > MostBytes)
            throw Stop("the script fills the memory");
    }

    static LuaValue CheckPattern(LuaFunctionExecutionContext call)
    {
        string text = call.GetArgument<string>(0), pattern = call.GetArgument<string>(1);
        int repetitions = pattern.Count(static letter => letter is '*' or '+' or '-' or '?');
        if (Math.Pow(text.Length, repetitions + 1) > MostTries)
            throw new LuaRuntimeException(call.State, "pattern too costly for so long a text", 1);
        bool isReplaced = call.HasArgument(2) && call.GetArgument(2).Type == LuaValueType.String;
        if (isReplaced && (long)text.Length * call.GetArgument<string>(2).Length > LongestText)
            throw new LuaRuntimeException(call.State, "resulting string too large", 1);
        return LuaValue.Nil;
    }

    static LuaValue Repeat(LuaFunctionExecutionContext call)
    {
        string text = call.GetArgument<string>(0), between = call.HasArgument(2) ? call.GetArgument<string>(2) : "";
        long count = Math.Max(0, (long)call.GetArgument<double>(1));
        if (count * (text.Length + between.Length) > LongestText)
            throw new LuaRuntimeException(call.State, "resulting string too large", 1);
        string part = text + between;
        return count == 0 ? "" : string.Create((int)count * part.Length - between.Length, part, static (all, part) =>
        {
            part.AsSpan(0, Math.Min(part.Length, all.Length)).CopyTo(all);
            for (int done = part.Length; done > 0 && done < all.Length; done *= 2) // a long text takes no longer than its memory
                all[..Math.Min(done, all.Length - done)].CopyTo(all[done..]);
        });
    }
}
