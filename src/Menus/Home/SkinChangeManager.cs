/*
 * Gives SkinChangeManager its single instance through BaseSingleton and adds no members of its
 * own.
 */
namespace Qov;

public class SkinChangeManager : BaseSingleton<SkinChangeManager>;
