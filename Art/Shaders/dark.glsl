// Mist in a room without light: the air of the place, and very little of it.
#include mist

#vertex
out vec3 at, sky;
void vertex() {
  at = world(position);
  place(at);
  sky = ramp(_GFXB_RampTexture, .25);
}

#fragment
in vec3 at, sky;
void fragment() {
  float t = _GDrift.x, drift = .5 + .5*sin(at.x*1.3 + 1.7*sin(at.z*.9 + t*.23) + t*.31)*sin(at.z*1.1 - t*.17);
  pixel = vec4(mix(sky, _GCloud.rgb, .22*drift)*mix(.42, .66, drift), 1.);
}
