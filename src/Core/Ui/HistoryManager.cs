/*
 * Declares a singleton without members of its own; its behaviour comes from BaseSingleton.
 */
namespace Qov;

public class HistoryManager : BaseSingleton<HistoryManager>;
