namespace QV;

public sealed class CameraLongShotRefocus() : CameraTriggerState("LongShotRefocus");
