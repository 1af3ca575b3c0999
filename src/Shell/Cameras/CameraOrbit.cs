namespace QV;

public sealed class CameraOrbit() : CameraTriggerState("Orbit");
