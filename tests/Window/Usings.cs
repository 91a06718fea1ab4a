global using System.Numerics;
global using Qov.Engine;
global using Xunit;
