/*
 * Gives the type a shared instance through BaseSingleton, without further members.
 */
namespace Qov;

public class MapGimmickObjectManager : BaseSingleton<MapGimmickObjectManager>;
