/*
 * Gives BaseSingleton a type of its own, adding no members here.
 */
namespace Qov;

public class ErrorManager : BaseSingleton<ErrorManager>;
