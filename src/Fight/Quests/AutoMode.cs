/*
 * Two-state switch whose zero value is Off, so an unset field means Off.
 */
namespace Qov.dtbattle;

public enum AutoMode { Off, On }
