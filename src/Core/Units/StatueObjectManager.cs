/*
 * Adds no members to BaseSingleton, only a type of its own.
 */
namespace Qov;

public class StatueObjectManager : BaseSingleton<StatueObjectManager>;
