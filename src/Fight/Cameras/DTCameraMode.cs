/*
 * Names the turn battle's camera modes; ICameraManager answers None by default.
 */
namespace Qov.dtbattle;

public enum DTCameraMode { None, Overview, Focus, StageFinish, ScriptCamera, Free }
