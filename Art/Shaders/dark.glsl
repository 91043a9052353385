// A floor that no light falls on: the edges of its slabs catch a little blue, and thin mist drifts over them. With dark joints it would be
// a hole. All but the edges is reckoned at the corners.
#include mist

#vertex
out vec3 stone, added;
out vec2 across;
void vertex() {
  vec3 at = world(position);
  place(at);
  float t = _GDrift.x, drift = .5 + .5*sin(at.x*1.3 + 1.7*sin(at.z*.9 + t*.23) + t*.31)*sin(at.z*1.1 - t*.17);
  across = coordinate;
  stone = color.rgb*(1. - .25*drift)*mix(.5, 1., normal.y);
  added = mix(ramp(_GFXB_RampTexture, .25)*.5, _GCloud.rgb*.125*drift, normal.y);
}

#fragment
in vec3 stone, added;
in vec2 across;
void fragment() {
  vec2 from = abs(across);
  pixel = vec4(stone*(1. + .1*across.y + .2*across.x*across.y + .38*smoothstep(.455, .48, max(from.x, from.y))) + added, 1.);
}
