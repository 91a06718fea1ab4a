/*
 * Adds no members of its own to what BaseSingleton provides.
 */
namespace Qov;

public class ResourceDownloadManager : BaseSingleton<ResourceDownloadManager>;
