using Xunit;
using Xunit.Sdk;
using Xunit.v3;

[assembly: TestCollectionOrderer(typeof(Qov.Tests.Luck))]
[assembly: TestClassOrderer(typeof(Qov.Tests.Luck))]
[assembly: TestMethodOrderer(typeof(Qov.Tests.Luck))]
[assembly: TestCaseOrderer(typeof(Qov.Tests.Luck))]

namespace Qov.Tests;

/// <summary>
/// All that chance decides in a test: its dice, its date and which tests run before it. By itself it's the same each time and on every
/// machine; each number in QOV_LUCK makes another run of it, and none of them may fail.
/// </summary>
public sealed class Luck : ITestCollectionOrderer, ITestClassOrderer, ITestMethodOrderer, ITestCaseOrderer
{
    static readonly string run = Environment.GetEnvironmentVariable("QOV_LUCK") ?? "";

    /// <summary>What the dice of the running test begin with.</summary>
    public static int Seed => SeedOf(TestContext.Current.Test?.TestDisplayName ?? "");

    public static int SeedOf(string name)
    {
        uint seed = 2166136261;
        foreach (char letter in run + name)
            seed = (seed ^ letter) * 16777619;
        return (int)(seed >> 1);
    }

    /// <summary>A day at noon; with other luck it is any hour of any day of the year after.</summary>
    public static DateTime Date => new DateTime(2027, 3, 10, 12, 0, 0).AddMinutes(run == "" ? 0 : SeedOf("date") % (365 * 24 * 60));

    static List<T> Sort<T>(IEnumerable<T> tests, Func<T, string> name) =>
        [.. tests.OrderBy(test => run == "" ? 0 : SeedOf(name(test))).ThenBy(name, StringComparer.Ordinal)];

    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> tests) where T : ITestCollection =>
        Sort(tests, static test => test.TestCollectionDisplayName);

    public IReadOnlyCollection<T?> OrderTestClasses<T>(IReadOnlyCollection<T?> tests) where T : notnull, ITestClass =>
        Sort(tests, static test => test?.TestClassName ?? "");

    public IReadOnlyCollection<T?> OrderTestMethods<T>(IReadOnlyCollection<T?> tests) where T : notnull, ITestMethod =>
        Sort(tests, static test => test?.MethodName ?? "");

    public IReadOnlyCollection<T> OrderTestCases<T>(IReadOnlyCollection<T> tests) where T : ITestCase =>
        Sort(tests, static test => test.TestCaseDisplayName);
}
