/*
 * Checks that Lua which is wrong or runs away is stopped, and that proper Lua still works.
 * ErrorTests plays whole stories on the screen that StoryTest prepares and then reads the log.
 * SandboxTests needs no screen: it runs sources in a bare LuaSandbox, mostly through Fault, which
 * turns an exception into its message and a clean run into null.
 */
using GwSystem.GwScript;

namespace Qov.Tests.Script;

public sealed class ErrorTests : StoryTest
{
    /// <summary>For the player the story is over; the log names the line.</summary>
    [Theory]
    [InlineData("x = = 1", "r_ev_test:1")]
    [InlineData("function begin() end", "there is no function 'main'")]
    [InlineData("function main()\n local x = nil + 1 end", "r_ev_test:2")]
    [InlineData("function main()\n QOvLua():no_such_thing() end", "r_ev_test:2")]
    [InlineData("function main()\n QOvLua():wait() end", "1 arguments are needed")]
    [InlineData("function main() QOvLua():wait(0) end", "there is no function 'waitRelease'")]
    [InlineData("function main() QOvLua():wait(0) end function waitRelease()\n error('late') end", "late")]
    [InlineData("function main() while true do end end", "")]
    [InlineData("", null)]
    public void AFaultyScriptEndsAndGivesEverythingBack(string source, string? told)
    {
        // The story has to be over before the log is read, since some faults arise only when it is
        // resumed.
        AssertOver(Play(source));
        // Exactly one error is expected, so a fault that is logged twice fails as well. A null
        // skips this check.
        if (told is not null)
            Assert.Contains(told, Assert.Single(TakeErrors()));
    }
}

public class SandboxTests
{
    /// <summary>
    /// Each call has a fresh sandbox, so no source sees the globals of another. Every exception
    /// counts, syntax errors included: a new row that expects a fault must be valid Lua to prove
    /// anything.
    /// </summary>
    static string? Fault(string source)
    {
        using var lua = new LuaSandbox();
        // The rows that tamper with Game need a real class here. Without it they would fail on a
        // nil value and pass for the wrong reason.
        lua.AddClass("Game", [new("touch", static _ => 7)]);
        try
        {
            lua.Run(source, "test");
            return null;
        }
        catch (Exception error)
        {
            return error.Message;
        }
    }

    /// <summary>
    /// Each row goes another way round a simple limit. A pcall must not swallow the stop, a
    /// coroutine must not escape it, and a single library call must not do endless work: the gsub
    /// row alone would make 1e6 times 1e3 characters.
    /// </summary>
    [Theory]
    [InlineData("while true do end")]
    [InlineData("while true do pcall(function() while true do end end) end")]
    [InlineData("coroutine.wrap(function() while true do end end)()")]
    [InlineData("function f() return f() + 1 end f()")]
    [InlineData("('x'):rep(1e9)")]
    [InlineData("('x'):rep(1e6):gsub('x', ('y'):rep(1e3))")]
    [InlineData("while true do coroutine.wrap(function() end)() end")]
    [InlineData("('a'):rep(1000):find(('.-'):rep(20) .. 'b')")]
    [InlineData("local s = 'x' while true do s = s .. s end")]
    [InlineData("getmetatable(Game()).__index = nil")]
    [InlineData("coroutine.wrap(function() local t = {} while true do t[#t + 1] = {} end end)()")]
    [InlineData("setmetatable(Game, {})")]
    public void WhatWouldHangOrHarmTheGameIsStopped(string source) => Assert.NotNull(Fault(source));

    /// <summary>Soon, and before it has filled the memory: each coroutine and each call out of a library has a stack of its own.</summary>
    [Theory]
    [InlineData("function f() coroutine.wrap(f)() end f()")]
    [InlineData("function f() assert(coroutine.resume(coroutine.create(f))) end f()")]
    [InlineData("function f() pcall(coroutine.wrap(f)) coroutine.wrap(f)() end f()")]
    [InlineData("function f() coroutine.wrap(function() ('a'):gsub('a', f) end)() end f()")]
    [InlineData("function f() ('a'):gsub('a', f) end f()")]
    public void WhoeverCallsHimselfIsStopped(string source)
    {
        // Counts all that this thread allocates, whether or not it is collected later, so the
        // bound of 1 GiB below is on the total and not on what is alive.
        long before = GC.GetAllocatedBytesForCurrentThread();
        Assert.NotNull(Fault(source));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1L << 30);
    }

    /// <summary>What the game does in place of Lua's own library keeps to Lua's rules.</summary>
    [Theory]
    [InlineData("""
        local ask = coroutine.wrap(function(a) local b = coroutine.yield(a + 1, 'more') error('x' .. b) end)
        local one, more = ask(1)
        assert(one == 2 and more == 'more')
        local isFine, error = pcall(ask, 5)
        assert(not isFine and error:find('x5'))
        for i = 1, 100 do coroutine.wrap(function() coroutine.yield() end)() end
        """)]
    [InlineData("assert(('ab'):rep(7, ', ') == 'ab, ab, ab, ab, ab, ab, ab' and ('ab'):rep(1, '-') == 'ab' and ('ab'):rep(0, '-') == '')")]
    [InlineData("assert(('abc'):rep(5) == 'abcabcabcabcabc' and (''):rep(3, 'x') == 'xx' and (''):rep(2e9) == '')")]
    public void WhatLuaPromisesHolds(string source) => Assert.Null(Fault(source));

    /// <summary>
    /// If one of these names exists, the Lua assert fails with that name as its message, and the
    /// test shows which it was.
    /// </summary>
    [Fact]
    public void NothingLeadsOutOfTheScript() =>
        Assert.Null(Fault("for _, name in ipairs { 'io', 'os', 'debug', 'require', 'package', 'load', 'loadfile', 'dofile' } do assert(_G[name] == nil, name) end"));

    /// <summary>A little more with each line that the player reads.</summary>
    [Fact]
    public void AStoryThatKeepsEverythingIsStopped()
    {
        // Both rounds share this sandbox, and the script never empties "kept".
        using var lua = new LuaSandbox();
        // One call of work keeps 100 strings of a million characters, so ten calls keep a billion;
        // all does as much in a single call. The limit must hold both for slow growth and for a
        // sudden one.
        lua.Run("local kept = {} function work(times) for i = 1, times or 100 do kept[#kept + 1] = ('x'):rep(1e6) end end "
            + "function all() work(1000) end", "test");
        foreach (string name in (string[])["work", "all"])
        {
            // Any of the ten calls may be the one that is stopped; the exception ends the loop.
            var error = Assert.Throws<OperationCanceledException>(() =>
            {
                for (int i = 0; i < 10; i++)
                    lua.Call(name);
            });
            // The message tells this stop from a cancellation for another reason.
            Assert.Equal("the script fills the memory", error.Message);
        }
    }

    /// <summary>Its patience is for each call: a long story isn't a hanging one.</summary>
    [Fact]
    public void ALongStoryIsNotAHangingOne()
    {
        using var lua = new LuaSandbox();
        // Twelve calls make 24 million rounds, two million each. A budget that isn't renewed for
        // each call could run out on the way, and its exception would fail the test.
        lua.Run("function work() for i = 1, 2000000 do end end", "test");
        for (int i = 0; i < 12; i++)
            lua.Call("work");
    }
}
