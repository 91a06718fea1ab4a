/*
 * Adds no members of its own to the singleton it derives from.
 */
namespace Qov;

public class GamePlayPadManager : BaseSingleton<GamePlayPadManager>;
