global using GwSystem.GwFrameWork;
global using GwSystem.GwObject;
global using Qov.Engine;
global using Qov.Tests;
global using Xunit;
// The game's own, not the platform's classes of these names.
global using Random = GwSystem.GwUtil.Random;
global using Stopwatch = GwSystem.GwFrameWork.Stopwatch;
global using Timer = GwSystem.GwFrameWork.Timer;
