;; Multiplies a row of 16-bit numbers with each of the learned rows, which are bytes and a scale each.
;; It takes eight columns at once, so the length of a row has to be a multiple of eight.
;; After a change, make through.wasm anew with Debian's package wabt: wat2wasm through.wat
(module
  (import "net" "memory" (memory 1))
  (func (export "through")
    (param $row i32) (param $row_end i32)
    (param $scales i32) (param $bytes i32) (param $rows i32)
    (param $out i32)
    (local $at i32) (local $sums v128)
    (loop $next_row
      (local.set $at (local.get $row))
      (local.set $sums (v128.const i32x4 0 0 0 0))
      (loop $next_eight
        (local.set $sums
          (i32x4.add
            (local.get $sums)
            (i32x4.dot_i16x8_s (v128.load (local.get $at)) (v128.load8x8_s (local.get $bytes)))))
        (local.set $bytes (i32.add (local.get $bytes) (i32.const 8)))
        (local.set $at (i32.add (local.get $at) (i32.const 16)))
        (br_if $next_eight (i32.lt_u (local.get $at) (local.get $row_end))))
      ;; All four sums together could be more than fits into 32 bits.
      (local.set $sums (f32x4.convert_i32x4_s (local.get $sums)))
      (f32.store
        (local.get $out)
        (f32.mul
          (f32.load (local.get $scales))
          (f32.add
            (f32.add
              (f32x4.extract_lane 0 (local.get $sums))
              (f32x4.extract_lane 1 (local.get $sums)))
            (f32.add
              (f32x4.extract_lane 2 (local.get $sums))
              (f32x4.extract_lane 3 (local.get $sums))))))
      (local.set $out (i32.add (local.get $out) (i32.const 4)))
      (local.set $scales (i32.add (local.get $scales) (i32.const 4)))
      (local.set $rows (i32.sub (local.get $rows) (i32.const 1)))
      (br_if $next_row (local.get $rows)))))
