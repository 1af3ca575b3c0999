namespace QV;

public sealed class MainCameraCloseUp() : CameraTriggerState("CloseUp");
