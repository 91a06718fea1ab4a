/*
 * Derives from BaseSingleton over itself and declares nothing more here.
 */
namespace Qov;

public class HttpManager : BaseSingleton<HttpManager>;
