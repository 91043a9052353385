// A floor that no light falls on: its slabs are just seen, and thin mist drifts over them.
#include mist

#vertex
out vec3 at, sky;
out float top;
void vertex() {
  at = world(position);
  place(at);
  sky = ramp(_GFXB_RampTexture, .25);
  top = normal.y;
}

#fragment
in vec3 at, sky;
in float top;
void fragment() {
  vec2 cell = floor(at.xz + .5), from = .5 - abs(at.xz - cell);
  float slab = fract(sin(dot(cell, vec2(12.99, 78.23)))*43758.5), joint = smoothstep(.015, .035, min(from.x, from.y));
  float t = _GDrift.x, drift = .5 + .5*sin(at.x*1.3 + 1.7*sin(at.z*.9 + t*.23) + t*.31)*sin(at.z*1.1 - t*.17);
  vec3 stone = vec3(.32, .37, .45)*(.86 + .16*slab)*mix(.66, 1., joint);
  pixel = vec4(mix(sky*.5, mix(stone, _GCloud.rgb*.5, .25*drift), top), 1.);
}
