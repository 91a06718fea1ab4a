namespace GwSystem.GwScript;

/// <summary>
/// Holds the Lua state of the running story, and tells when it has ended. Its host object outlives all screens: what a story
/// waits for runs there.
/// </summary>
public class LuaStateManager : HostedSingleton<LuaStateManager>
{
    const string fn = "QOvLua", releaseFunc = "waitRelease";

    LuaSandbox? state;

    /// <summary>No script runs, or the one that does has come to its end.</summary>
    public bool IsFinish { get; set; } = true;

    /// <summary>Waits that end meanwhile don't resume the script: the player is skipping it.</summary>
    public bool WaitReleaseLock { get; set; }

    public override void Destroy()
    {
        Release();
        base.Destroy();
    }

    /// <summary>A new state in place of the old one.</summary>
    public void Create()
    {
        Release();
        state = new LuaSandbox();
        state.AddClass(fn, Qov.QOvLua.Bind());
    }

    public void Release()
    {
        state?.Dispose();
        state = null;
        IsFinish = true;
    }

    /// <summary>Throws what is wrong with the source.</summary>
    public void DoString(string source, string name = fn) => state?.Run(source, name);

    public void DoBuffer(byte[] source) => DoString(System.Text.Encoding.UTF8.GetString(source));

    /// <summary>Starts the script's work. An error in it ends the script.</summary>
    public void CallFunction(string name)
    {
        IsFinish = false;
        if (state is not null)
            Call(name);
    }

    /// <summary>A wait is over: the script goes on.</summary>
    public void WaitRelease()
    {
        if (!WaitReleaseLock && state is not null)
            Call(releaseFunc);
    }

    void Call(string name)
    {
        try
        {
            if (!state!.Has(name))
                throw new MissingMethodException($"there is no function '{name}'");
            state.Call(name);
        }
        catch (Exception error)
        {
            luaError(error.Message);
        }
    }

    /// <summary>The player isn't told: for him the story is over.</summary>
    void luaError(string text)
    {
        Log.Error($"script: {text}");
        IsFinish = true;
    }
}
