/*
 * Breaks the pictures into centred rows, stacks them around the parent's origin and scales the
 * parent to fit; Setup must come first, as Reward decides the row.
 */
using System.Numerics;

namespace Qov;

/// <summary>Where the pictures of a reward stand: the treasures above, the things below, all of them within sight.</summary>
static class RewardLayout
{
    const float Largest = 1.5f;
    const int MostThings = 8, MostTreasures = 5;

    static readonly Vector2 thing = new(132, 140), treasure = new(220, 264), room = new(1120, 400);

    public static void Arrange(IReadOnlyList<RewardPictureController> pictures, SceneObject parent)
    {
        List<(RewardPictureController[] Row, Vector2 Cell)> rows =
        [
            .. pictures.Where(static picture => picture.Reward.IsTreasure).Chunk(MostTreasures).Select(static row => (row, treasure)),
            .. pictures.Where(static picture => !picture.Reward.IsTreasure).Chunk(MostThings).Select(static row => (row, thing)),
        ];
        // From here on, y is the top edge of the next row.
        float height = rows.Sum(static row => row.Cell.Y), y = height / 2;
        foreach (var (row, cell) in rows)
        {
            // Three things stand at x = -132, 0 and 132.
            for (int i = 0; i < row.Length; i++)
                row[i].Object.NeedArea().Offset = new((i - (row.Length - 1) / 2f) * cell.X, y - cell.Y / 2);
            y -= cell.Y;
        }
        // A single thing would fit 2.86 times, so Largest holds it at 1.5. Max throws without
        // rows, so pictures must not be empty.
        float scale = Math.Min(Largest, Math.Min(room.Y / height, room.X / rows.Max(static row => row.Row.Length * row.Cell.X)));
        parent.LocalScale = new(scale, scale, 1);
    }
}
