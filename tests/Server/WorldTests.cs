using System.Collections;
using Qov.Server;

namespace Qov.Tests.Server;

public class WorldTests
{
    /// <summary>A player would read the label instead.</summary>
    [Fact]
    public void WhatTheTablesNameHasAText()
    {
        string root = AppContext.BaseDirectory;
        while (!Directory.Exists(Path.Combine(root, "content", "texts")))
            root = Path.GetDirectoryName(root)!;
        var texts = Directory.EnumerateFiles(Path.Combine(root, "content", "texts"), "*.txt", SearchOption.AllDirectories)
            .SelectMany(File.ReadLines).Select(static line => line.Split('=')[0].Trim()).ToHashSet();

        string[] labels =
        [
            "name", "startConditionText", "chapterId", "stageId", "comment", "unit", "description", "shopName",
            "goodsName", "goodsDetail", "detail", "infoText", "summary", "text", "gashaName", "achievementTitle", "achievementText",
            "function_Text", "clanObjectTitle", "clanObjectText",
        ];
        string[] spoken = [nameof(World.Others), nameof(World.Rivals), nameof(World.Gifts), nameof(World.Clans), nameof(World.TownTalks)];
        var world = new World(new ServerOptions { DataFolder = "" });
        var missions = world.Stages.SelectMany(stage =>
            stage.missions.Select(mission => mission.LabelIn(world.Chapter(stage.chapterId).stageType)));
        var missing = typeof(World).GetProperties()
            .Where(table => !spoken.Contains(table.Name))
            .Select(table => table.GetValue(world) is IDictionary named ? named.Values : table.GetValue(world))
            .OfType<IEnumerable>().SelectMany(static table => table.Cast<object>())
            .SelectMany(row => labels.Select(label => row.GetType().GetField(label)?.GetValue(row) as string))
            .Concat(missions)
            .Where(label => !string.IsNullOrEmpty(label) && !texts.Contains(label)).Distinct();
        Assert.Empty(missing);
    }

    /// <summary>Who evolves begins a new tree. What he carries must not fall out of his hands.</summary>
    [Fact]
    public void EvolutionTakesNoRoomForMindsAway()
    {
        var world = new World(new ServerOptions { DataFolder = "" });
        foreach (var (id, form) in world.Forms.Where(static known => known.Value.becomes != ""))
        {
            int squares = world.Squares.Where(square => form.tree.Contains(square.treeId) && square.effect == TreeEffect.MindCapacity)
                .Sum(static square => square.param);
            Assert.True(world.Statues[form.becomes].mindCapacity >= world.Statues[id].mindCapacity + squares, id);
        }
    }
}
