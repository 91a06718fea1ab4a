/*
 * Gives the hosted singleton a concrete type and adds nothing.
 */
namespace GwSystem.GwTool;

public class FrameEventManager : HostedSingleton<FrameEventManager>;
