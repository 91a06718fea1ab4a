global using GwSystem.GwFrameWork;
global using GwSystem.GwObject;
global using GwSystem.GwMotora;
global using Qov.Engine;
global using static Qov.SceneChangeParam;
// The game's own, not the platform's classes of these names.
global using Random = GwSystem.GwUtil.Random;
global using Stopwatch = GwSystem.GwFrameWork.Stopwatch;
global using Timer = GwSystem.GwFrameWork.Timer;
