/*
 * Adds no members of its own; all that it does comes from HostedSingleton.
 */
namespace GwSystem.GwScript;

public class LuaScriptManager : HostedSingleton<LuaScriptManager>;
