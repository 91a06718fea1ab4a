/*
 * Gives CameraManager its singleton base and adds no members itself.
 */
namespace Qov.dtbattle;

public class CameraManager : BaseSingleton<CameraManager>;
