namespace QV;

public sealed class CameraCloseUp() : CameraTriggerState("CloseUp");
